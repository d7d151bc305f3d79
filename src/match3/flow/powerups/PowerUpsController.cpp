#include "PowerUpsController.h"

#include "data/BaseSet.h"
#include "engine/base/Log.h"
#include "match3/flow/powerups/AbstractPowerUp.h"

namespace game {

void PowerUpsController::InitializeController() {
    AbstractController::InitializeController();
    parent = &Host().AddChild(parentName);
    LoadPowerUps();
}

void PowerUpsController::LoadPowerUps() {
    ActivePowerUps.clear();
    auto templates = PowerUpsSet ? PowerUpsSet->GetAllPrefabs<AbstractPowerUp>() : std::nullopt;
    PowerUpsAvailables = templates.value_or(std::vector<AbstractPowerUp*>());
}

AbstractPowerUp* PowerUpsController::GetPowerUp(PowerUpType id) {
    auto found = std::ranges::find(PowerUpsAvailables, id, &AbstractPowerUp::powerUpType);
    return found == PowerUpsAvailables.end() ? nullptr : &Copy(**found, parent.Get());
}

AbstractPowerUp* PowerUpsController::GetActivePowerUp(PowerUpType powerUpType) const {
    for (auto& powerUp : ActivePowerUps)
        if (powerUp && powerUp->powerUpType == powerUpType) return powerUp.Get();
    return nullptr;
}

bool PowerUpsController::IsAnyRunning() const {
    return std::ranges::any_of(ActivePowerUps, [](auto& powerUp) { return powerUp && powerUp->IsRunning; });
}

void PowerUpsController::SelectPowerUp(PowerUpType powerUpId, bool deselectPreviousPowerUps) {
    if (deselectPreviousPowerUps) DeselectAll();
    if (HasSelected(powerUpId)) return;
    auto* powerUp = GetPowerUp(powerUpId);
    if (!powerUp) return LogError("[PowerUpsController] PowerUp id not found " + std::string(NameOf(powerUpId)));
    ActivePowerUps.emplace_back(powerUp);
    powerUp->Select();
    Keep(powerUp->OnUsing.Subscribe([this](AbstractPowerUp&) { OnPowerUpUsed.Raise(); }));
    OnPowerUpSelected.Raise(powerUpId);
}

void PowerUpsController::DeselectPowerUp(PowerUpType powerUpId) {
    auto* powerUp = GetActivePowerUp(powerUpId);
    if (!powerUp) return;
    std::erase(ActivePowerUps, Ref(powerUp));
    powerUp->Deselect();
    OnPowerUpDeselected.Raise(powerUpId);
}

void PowerUpsController::DeselectAll() {
    for (auto& powerUp : std::vector(ActivePowerUps))
        if (powerUp) DeselectPowerUp(powerUp->powerUpType);
}

void PowerUpsController::FinishPowerUp(PowerUpType powerUpId) {
    auto* powerUp = GetActivePowerUp(powerUpId);
    if (!powerUp) return;
    powerUp->Finish();
    DeselectPowerUp(powerUpId);
    OnPowerUpFinished.Raise(powerUpId);
}

void PowerUpsController::CancelPowerUp(PowerUpType powerUpId) {
    auto* powerUp = GetActivePowerUp(powerUpId);
    if (!powerUp || !powerUp->IsRunning) return;
    powerUp->Cancel();
    DeselectPowerUp(powerUpId);
    OnPowerUpCancelled.Raise(powerUpId);
}

void PowerUpsController::CancelCurrentPowerUp() {
    auto* powerUp = ActivePowerUps.empty() ? nullptr : ActivePowerUps.front().Get();
    if (!powerUp || !powerUp->IsRunning) return;
    powerUp->Cancel();
    OnPowerUpCancelled.Raise(powerUp->powerUpType);
}

}    // namespace game
