#pragma once

#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "ui/home/counters/ITrailReceiver.h"

namespace engine {
class Label;
}

namespace game {

struct UpdateCoinsEvent;
struct UpdatePremiumCoinsEvent;

// Shows for a moment how much has been added to a counter.
class ShowCoinsNumberView : public Component {
public:
    void ShowCoinsAddedToCounter(int quantity);

    Ref<Label> updateText;
    int timeToShow = 1;    // seconds in which it stays, and as many in which it fades

private:
    Tween fading;
};

// The counter of the player's coins, in the yard and in popups.
class UICoinsController : public Component, public ITrailReceiver {
public:
    virtual void Init();    // shows what the player has, less what is still to fly here
    virtual int GetCurrentCoinValue() const;

    void UpdateCoins(int quantity);    // counts up by so many
    void UpdateCoins(const UpdateCoinsEvent& event);
    void UpdateCoinsUsingCurrentValue(int total);
    void CatchUp();                   // counts to what the savegame holds
    void OverrideCoins(int coins);    // only the text
    void UpdatePreviousValueWithAmount(int value) { previousCurrentCoinValue = value; }
    void SetRetrievedCoinsInLastLevel(int coins) { retrievedCoinsInLastLevel = coins; }

    SceneObject* GetTrailReceiver() const override { return trailReceiver.Get(); }
    SceneObject* GePunchableElement() const override { return punchableElement.Get(); }

    Ref<Label> numberText;
    Ref<SceneObject> trailReceiver, punchableElement;
    float speedMovement = 0.5f;    // seconds that counting takes

    void OnCreate() override;

private:
    int previousCurrentCoinValue = 0;    // what it shows or counts towards
    int retrievedCoinsInLastLevel = 0;
    Tween coinsUpdateTween;
};

// The counter of the player's gems.
class UIPremiumCoinsController : public UICoinsController {
public:
    void Init() override;
    int GetCurrentCoinValue() const override;
    void SetDiscountStatus(bool isOnSale) { discount->Active(isOnSale); }

    using UICoinsController::UpdateCoins;
    void UpdateCoins(const UpdatePremiumCoinsEvent& event);

    Ref<SceneObject> plusButton;    // may be none
    Ref<SceneObject> discount;
    bool showPlusButton = true;
};

}    // namespace game
