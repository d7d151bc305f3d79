#pragma once

#include "data/Engine.h"
#include "engine/base/DateTime.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace game {

// A booster to choose before a level: how many there are, whether it is locked, chosen, or unlimited for a time.
class BoosterButton : public Component {
public:
    void Init(int quantity, bool isBoosterLocked, const Sprite* icon);
    void SwapSelectedStatus();
    void RefreshAnimator();

    // While its use is unlimited nobody needs to tap it: it shows how long that lasts.
    void SetInfiniteStatus(bool status);
    void SetInfiniteTime(DateTime end);

    void Click() { OnClick.Raise(*this); }
    void MakeBoosterInfinite() { OnMakeBoosterInfinite.Raise(*this); }
    void AddSubscription() { button->AddListener(*this, &BoosterButton::Click); }

    void OnEnable() override;
    void OnDisable() override;

    Event<BoosterButton&> OnClick;    // forgets its listeners when the button is hidden
    Event<BoosterButton&> OnMakeBoosterInfinite;
    bool Selected = false;

    Ref<Label> quantityLabel;
    Ref<Image> selectedImage;
    Ref<SceneObject> infinite;    // the mark of unlimited use
    Ref<Label> timer;
    Ref<Button> button;
    Ref<Button> infiniteButton;
    Ref<Animator> animator;    // with the parameters "locked", "selected" and "infinite"
    std::vector<Ref<Image>> boosterImagesList;
    bool countTimer = true;

private:
    void StartCountdown();
    Routine CountDown();

    bool locked = false;
    bool isInfinite = false;
    DateTime infiniteEnd;
    RoutineHandle countdown;
};

}    // namespace game
