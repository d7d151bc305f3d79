#pragma once

#include "data/Engine.h"
#include "data/RewardTypes.h"
#include "engine/scene/Component.h"

namespace engine {
class Button;
class Canvas;
class Image;
class Label;
}    // namespace engine

namespace game {

struct PowerUpInfo;

// One power-up on the bar, with the charges that the player has of it.
class BH_PowerUpButton : public Component {
public:
    static inline Event<PowerUpType> OnNotEnoughCharges;

    void Initialize(const PowerUpInfo& info);
    PowerUpType Type() const;
    void UpdateCounter();
    void Refresh() { UpdateCounter(); }

    void OnButtonPressed();    // selects or deselects, on a board at rest
    void Active();             // only changes the button's look
    void Deactivate();
    void EnableBtn() { Disable(false); }
    void DisableBtn() { Disable(true); }

    void HandlerOnStartUsingAnyPowerUp() { Active(); }
    void HandleOnFinishUsingPowerUp();
    void HandleOnCancelUsingAnyPowerUp() { Deactivate(); }

    Ref<Button> button;
    Ref<Image> icon;
    Ref<Label> counter;
    Ref<SceneObject> activeFX;
    Ref<SceneObject> buyMark;    // covers the counter when there are no charges
    int activeSortingOrder = 0;

    void OnCreate() override;

private:
    void Disable(bool value);
    int Charges() const;

    const PowerUpInfo* powerUpInfo = nullptr;
    int previousSortingOrder = 0;
    bool disabled = false;
};

// The place of a power-up that the player hasn't reached yet.
class BH_PowerUpDisabled : public Component {
public:
    void Init(const game::PowerUpInfo& powerUpInfo);

    Event<BH_PowerUpDisabled&> OnDisablePressed;
    Ref<Image> image;
    Ref<Canvas> canvas;    // takes no touches once the level is won
    const game::PowerUpInfo* PowerUpInfo = nullptr;

    void OnStart() override;
};

// Tells at which level a locked power-up is reached.
class PowerUpLockedMessage : public Component {
public:
    void Init(const PowerUpInfo& powerUpInfo);

    Ref<Label> message;
};

}    // namespace game
