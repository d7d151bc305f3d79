#include "BH_PowerUpsViewController.h"

#include "app/services/ServiceLocator.h"
#include "app/util/WaglyDogUtils.h"
#include "data/PowerUpInfo.h"
#include "engine/base/Translations.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Label.h"
#include "match3/flow/logic/ControllerManager.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"
#include "match3/flow/powerups/BH_PowerUpButton.h"
#include "match3/flow/powerups/PowerUpsController.h"
#include "services/save/SavegameManagerService.h"

namespace game {

void BH_PowerUpsViewController::OnCreate() {
    using Bar = BH_PowerUpsViewController;
    Keep(Match3BoardGameLogic::OnStartGame.Subscribe(this, &Bar::InitializePowerUpButtons));
    powerUpsBoardController = FindController<PowerUpsController>();
    if (!powerUpsBoardController) return;
    Keep(powerUpsBoardController->OnPowerUpSelected.Subscribe(this, &Bar::OnSelected));
    Keep(powerUpsBoardController->OnPowerUpCancelled.Subscribe(this, &Bar::OnDeselected));
    Keep(powerUpsBoardController->OnPowerUpDeselected.Subscribe(this, &Bar::OnDeselected));
    Keep(powerUpsBoardController->OnPowerUpFinished.Subscribe(this, &Bar::OnFinished));
    Keep(Match3BoardGameLogic::Instance()->OnWinPending.Subscribe([this] { ShowOverlay(false); }));
}

// ---- The buttons

// A power-up that came as a gift can be used before the level that unlocks it, and stays on the bar.
bool BH_PowerUpsViewController::IsUsable(const PowerUpInfo& info) {
    auto& progress = Service<SavegameManagerService>();
    auto* charge = progress.GetPowerUpCharge(WaglyDogUtils::GetIntValueFromEnumValue(info.powerUpType));
    return (charge && (charge->haveBeenUsedBefore || charge->quantityOfCharges > 0)) ||
           progress.MaxLevelWon() + 1 >= info.unlockAtLevel;
}

void BH_PowerUpsViewController::InitializePowerUpButtons() {
    if (std::exchange(initialized, true)) return;
    for (auto& info : powerUpInfoList->powerUpInfoList) {
        if (!info.enabled) continue;
        if (IsUsable(info)) {
            auto& button = Copy(*powerUpButtonPrefab, powerUpsContainer.Get()).Need<BH_PowerUpButton>();
            button.Initialize(info);
            PowerUpBtnList.emplace_back(&button);
        } else {
            auto& locked = Copy(*powerUpDisabledPrefab, powerUpsContainer.Get()).Need<BH_PowerUpDisabled>();
            locked.Init(info);
            Keep(locked.OnDisablePressed.Subscribe(this, &BH_PowerUpsViewController::DisabledPowerUpInfoText));
        }
    }
}

void BH_PowerUpsViewController::DisableButtonsAtStart() {
    InitializePowerUpButtons();
    for (auto& button : PowerUpBtnList) button->DisableBtn();
}

void BH_PowerUpsViewController::EnableButtons() {
    for (auto& button : PowerUpBtnList)
        if (IsUsable(*powerUpInfoList->GetPowerUpInfo(button->Type()))) button->EnableBtn();
}

void BH_PowerUpsViewController::RefreshCharges() {
    for (auto& button : PowerUpBtnList) button->UpdateCounter();
}

BH_PowerUpButton* BH_PowerUpsViewController::GetDWPowerUpButton(PowerUpType type) const {
    auto found = std::ranges::find(PowerUpBtnList, type, &BH_PowerUpButton::Type);
    return found == PowerUpBtnList.end() ? nullptr : found->Get();
}

PowerUpType BH_PowerUpsViewController::GetPowerUpTypeByButton(const BH_PowerUpButton* button) const {
    bool isOwn = button && std::ranges::count(PowerUpBtnList, button, &Ref<BH_PowerUpButton>::Get) > 0;
    return isOwn ? button->Type() : PowerUpType::None;
}

// The note appears on the board's side of the bar: to the left of an upright bar, above one that lies.
void BH_PowerUpsViewController::DisabledPowerUpInfoText(BH_PowerUpDisabled& placeholder) {
    if (newFloatingDisabledPowerUp) newFloatingDisabledPowerUp->Destroy();
    auto& note = Copy(*floatingDisabledPowerUp, floationMessageContainer.Get());
    newFloatingDisabledPowerUp = &note;
    note.Need<PowerUpLockedMessage>().Init(*placeholder.PowerUpInfo);
    note.Position(placeholder.Host().Position());
    auto bar = powerUpsContainer->Need<Area>().Size();
    auto apart = (note.Need<Area>().Size() + placeholder.Host().Need<Area>().Size()) / 2;
    note.LocalPosition(note.LocalPosition() + (bar.y > bar.x ? Vector3{-apart.x, 0, 0} : Vector3{0, apart.y, 0}));
    note.Destroy(floatingInfoAutoDestroy);
}

// ---- What becomes of the selected power-up

void BH_PowerUpsViewController::CancelCurrentPowerUp() { powerUpsBoardController->CancelCurrentPowerUp(); }

void BH_PowerUpsViewController::ShowOverlay(bool show) { Host().Need<Animator>().SetBool("overlay", show); }

void BH_PowerUpsViewController::OnSelected(PowerUpType type) {
    if (auto* button = GetDWPowerUpButton(type)) button->Active();
    if (auto* info = powerUpInfoList->GetPowerUpInfo(type); info && hint)
        hint->text = Translate(info->description) + " " + Translate("PowerUpPutBackKeyId");
    if (overlayDisabled) return;
    ShowOverlay(true);
    Host().Need<Animator>().Play("Explained");    // starts over when the player changes to another power-up
}

void BH_PowerUpsViewController::OnDeselected(PowerUpType type) {
    if (auto* button = GetDWPowerUpButton(type)) button->Deactivate();
    ShowOverlay(false);
}

void BH_PowerUpsViewController::OnFinished(PowerUpType type) {
    auto& progress = Service<SavegameManagerService>();
    progress.UsePowerUp(WaglyDogUtils::GetIntValueFromEnumValue(type));
    if (auto* button = GetDWPowerUpButton(type)) button->HandleOnFinishUsingPowerUp();
    progress.Save();
    ShowOverlay(false);
}

}    // namespace game
