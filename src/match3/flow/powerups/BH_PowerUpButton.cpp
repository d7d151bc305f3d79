#include "BH_PowerUpButton.h"

#include "app/services/ServiceLocator.h"
#include "app/sound/ISoundEventListener.h"
#include "app/util/WaglyDogUtils.h"
#include "data/PowerUpInfo.h"
#include "engine/base/Strings.h"
#include "engine/base/Translations.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "match3/engine/matches/StabilityChecker.h"
#include "match3/flow/logic/ControllerManager.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"
#include "match3/flow/powerups/PowerUpsController.h"
#include "services/save/SavegameManagerService.h"

namespace game {

void BH_PowerUpButton::OnCreate() {
    previousSortingOrder = Host().Need<Canvas>().sortingOrder;
    if (!Match3BoardGameLogic::IsInstanceValid()) return;
    auto& logic = *Match3BoardGameLogic::Instance();
    for (auto* end : {&logic.OnWinPending, &logic.OnLosePending})
        Keep(end->Subscribe(this, &BH_PowerUpButton::DisableBtn));
}

void BH_PowerUpButton::Initialize(const PowerUpInfo& info) {
    powerUpInfo = &info;
    icon->sprite = info.iconImage;
    UpdateCounter();
    button->AddListener<BH_PowerUpButton>(*this, &BH_PowerUpButton::OnButtonPressed);
}

PowerUpType BH_PowerUpButton::Type() const { return powerUpInfo->powerUpType; }

int BH_PowerUpButton::Charges() const {
    return Service<SavegameManagerService>().GetPowerUpCharges(WaglyDogUtils::GetIntValueFromEnumValue(Type()));
}

void BH_PowerUpButton::UpdateCounter() {
    counter->text = std::to_string(Charges());
    if (buyMark) buyMark->Active(Charges() <= 0);
}

// A power-up that is running is paid for when it finishes, so nothing may put it back before.
void BH_PowerUpButton::OnButtonPressed() {
    auto& logic = *Match3BoardGameLogic::Instance();
    auto& powerUps = *FindController<PowerUpsController>();
    if (disabled || !IsWorking() || powerUps.IsAnyRunning()) return;
    if (!StabilityChecker::Instance()->IsStable() || logic.CheckAnyTilePendingAction()) return;
    PostSound("UiTapPower");

    bool isSelected = powerUps.HasSelected(Type());
    if (isSelected && logic.IsInTutorial) return;
    if (Charges() > 0 && !isSelected) {
        powerUps.SelectPowerUp(Type(), true);
        return Host().Need<Animator>().SetBool("Pressed", true);
    }
    if (Charges() > 0) powerUps.DeselectPowerUp(Type());
    else OnNotEnoughCharges.Raise(Type());
    Deactivate();
}

void BH_PowerUpButton::Active() {
    activeFX->Active(true);
    Host().Need<Canvas>().sortingOrder = activeSortingOrder;
}

void BH_PowerUpButton::Deactivate() {
    Host().Need<Animator>().SetBool("Pressed", false);
    activeFX->Active(false);
    Host().Need<Canvas>().sortingOrder = previousSortingOrder;
}

void BH_PowerUpButton::HandleOnFinishUsingPowerUp() {
    UpdateCounter();
    Deactivate();
}

void BH_PowerUpButton::Disable(bool value) {
    disabled = value;
    button->interactable = !value;
}

void BH_PowerUpDisabled::Init(const game::PowerUpInfo& powerUpInfo) {
    PowerUpInfo = &powerUpInfo;
    image->sprite = powerUpInfo.disableImage;
}

void BH_PowerUpDisabled::OnStart() {
    Keep(Host().FindBelow<Button>()->AddListener([this] {
        if (IsWorking()) OnDisablePressed.Raise(*this);
    }));
    if (Match3BoardGameLogic::IsInstanceValid())
        Keep(Match3BoardGameLogic::Instance()->OnWinPending.Subscribe([this] { canvas->takesTouches = false; }));
}

void PowerUpLockedMessage::Init(const PowerUpInfo& powerUpInfo) {
    message->text = Format(Translate("UnlocksAtLevelKeyId"), powerUpInfo.unlockAtLevel);
    Host().Active(true);
}

}    // namespace game
