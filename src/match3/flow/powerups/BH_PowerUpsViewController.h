#pragma once

#include "data/AssetReferences.h"
#include "data/Engine.h"
#include "data/RewardTypes.h"
#include "engine/scene/Component.h"

namespace engine {
class Label;
}    // namespace engine

namespace game {

class BH_PowerUpButton;
class BH_PowerUpDisabled;
class PowerUpsController;
struct PowerUpInfo;
struct PowerUpInfoList;

// The bar of power-ups beside the board: a button for each that the player may use, a lock for the others. It spends a
// charge when one has finished, and its animator dims the screen while one is aimed.
class BH_PowerUpsViewController : public Component {
public:
    void InitializePowerUpButtons();    // once
    void DisableButtonsAtStart();
    void EnableButtons();
    void RefreshCharges();
    void DisableOverlay() { overlayDisabled = true; }
    void RestoreOverlay() { overlayDisabled = false; }
    void CancelCurrentPowerUp();

    BH_PowerUpButton* GetDWPowerUpButton(PowerUpType type) const;                // null when it has none
    PowerUpType GetPowerUpTypeByButton(const BH_PowerUpButton* button) const;    // None when it isn't one of the bar's

    std::vector<Ref<BH_PowerUpButton>> PowerUpBtnList;    // in the catalogue's order

    const PowerUpInfoList* powerUpInfoList = nullptr;
    Ref<SceneObject> powerUpsContainer, floationMessageContainer;
    Template powerUpButtonPrefab, powerUpDisabledPrefab, floatingDisabledPowerUp;
    float floatingInfoAutoDestroy = 2.12f;
    Ref<Label> hint;    // what the selected one does, and how to put it back
    bool overlayDisabled = false;

    void OnCreate() override;

private:
    static bool IsUsable(const PowerUpInfo& info);
    void DisabledPowerUpInfoText(BH_PowerUpDisabled& placeholder);
    void OnSelected(PowerUpType type);
    void OnDeselected(PowerUpType type);
    void OnFinished(PowerUpType type);
    void ShowOverlay(bool show);

    Ref<PowerUpsController> powerUpsBoardController;
    Ref<SceneObject> newFloatingDisabledPowerUp;
    bool initialized = false;
};

}    // namespace game
