#pragma once

#include "data/Engine.h"
#include "engine/scene/SceneObject.h"
#include "ui/home/counters/ITrailReceiver.h"
#include "ui/home/hud/IEventButton.h"
#include "ui/home/trails/TrailInterfaces.h"

#include <memory>

namespace engine {
class Animator;
class Label;
}    // namespace engine

namespace game {

struct AddWaglyPassLiveOpEvent;
struct WaglyPassLiveOpViewData;

using WaglyPassView = std::shared_ptr<const WaglyPassLiveOpViewData>;

// Keeps a label at the time that the season has left. It writes in its first frame, and then once a second.
class SeasonCountdown {
public:
    bool RunsOn(const WaglyPassLiveOpViewData& season, Label& timer);    // to be asked in every frame

private:
    double elapsedTime = 1;
};

// The season pass on the yard's screen, with the number of rewards that wait. It goes when the season ends.
class WaglyPassLiveOpButton : public Component, public IAnimatorSetter, public ITrailReceiver, public IEventButton {
public:
    void Init(WaglyPassView pass);
    const WaglyPassView& GetData() const { return viewData; }
    void ShowExclamation(int quantity);
    void ShowLiveOpPopUp() { OnButtonPressed.Raise(*this); }

    void SetAnimatorStatus(bool isEnabled) override;
    SceneObject* GetTrailReceiver() const override { return trailReceiver.Get(); }
    SceneObject* GePunchableElement() const override { return trailReceiver.Get(); }
    LiveOpType GetLiveOpType() const override { return LiveOpType::WaglyPass; }
    void OnFrame() override;

    Event<WaglyPassLiveOpButton&> OnButtonPressed;

    Ref<SceneObject> btnAlert, trailReceiver;
    Ref<Label> alertQuantity, timer;
    Ref<Animator> animator;

private:
    WaglyPassView viewData;
    SeasonCountdown countdown;
};

// Makes that button when it is first needed, and tells of its presses.
class WaglyPassLiveOpUIController : public Component {
public:
    void AddWaglyPassLiveOpData(const AddWaglyPassLiveOpEvent& event);
    void AddWaglyPassLiveOpData(WaglyPassView pass);
    void ClearList();
    void ShowEventButtonInfo(game::WaglyPassLiveOpButton& button) { OnShowLiveOpPopUp.Raise(button.GetData()); }

    game::WaglyPassLiveOpButton* WaglyPassLiveOpButton() const { return waglyPassLiveOpButton.Get(); }    // or null
    bool ButtonShowed() const { return buttonShowed; }

    static inline Event<WaglyPassView> OnShowLiveOpPopUp;

    Ref<SceneObject> container;

private:
    Ref<game::WaglyPassLiveOpButton> waglyPassLiveOpButton;
    bool buttonShowed = false;
    Connection presses;
};

}    // namespace game
