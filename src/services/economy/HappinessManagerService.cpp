#include "HappinessManagerService.h"

#include "app/events/GameEvents.h"
#include "app/services/ServiceLocator.h"
#include "services/save/SavegameManagerService.h"

namespace game {

static const TypeTable happinessTypes{
    Type::Of<HappinessManagerService, LoadableComponent>("Services.HappinessManagerService")};

void HappinessManagerService::Execute() {
    LoadableComponent::Execute();
    savegameManager = &Service<SavegameManagerService>();
}

// ---- Points

void HappinessManagerService::AddHappiness(int value, HappinessSource source) {
    GrantHappiness(value);
    TellOfHappiness(std::move(source));
}

void HappinessManagerService::GrantHappiness(int value) {
    SavedTogether levels(*savegameManager);
    IncreaseHappiness(value);
    while (NextLevel()) IncreaseLevel();
    while (savegameManager->HappinessInLevel() < 0) DecreaseLevel();
}

void HappinessManagerService::TellOfHappiness(HappinessSource source) const {
    auto& channel = The<HappinessQuantityChangedEvent>();
    channel.source = std::move(source);
    channel.Fire();
}

void HappinessManagerService::IncreaseHappiness(int value) {
    savegameManager->HappinessInLevel() += value;
    savegameManager->TotalHappiness() += value;
    savegameManager->Save();
}

void HappinessManagerService::IncreaseHappinessTireJump() { IncreaseHappiness(tireJump->happinessGain); }

void HappinessManagerService::OverrideHappiness(int value) {
    savegameManager->HappinessInLevel() = savegameManager->TotalHappiness() = value;
}

// ---- Levels

int HappinessManagerService::RequiredInLevel(int level) const {
    bool isListed = level >= 1 && level <= static_cast<int>(happinessRequiredByLevel.size());
    return isListed ? happinessRequiredByLevel[level - 1] : 0;
}

bool HappinessManagerService::NextLevel() const {
    return !PlayerIsInLastLevel() && savegameManager->HappinessInLevel() >= GetHappinessRequiredForNextLevel();
}

void HappinessManagerService::IncreaseLevel() {
    savegameManager->HappinessInLevel() -= GetHappinessRequiredForNextLevel();
    ++savegameManager->HappinessLevel();
}

void HappinessManagerService::DecreaseLevel() {
    if (savegameManager->HappinessLevel() > 1)
        savegameManager->HappinessInLevel() += RequiredInLevel(--savegameManager->HappinessLevel());
    else savegameManager->HappinessInLevel() = 0;
}

int HappinessManagerService::GetHappinessRequiredForNextLevel() const {
    return PlayerIsInLastLevel() ? 0 : RequiredInLevel(savegameManager->HappinessLevel());
}

// Uses the points in the level, not the total, which lacks the points that a new yard begins with.
int HappinessManagerService::HappinessRemainingRequired() const {
    return GetHappinessRequiredForNextLevel() - savegameManager->HappinessInLevel();
}

bool HappinessManagerService::TierUpLevelWithGainedHappiness(int gain) const {
    return GetHappinessRequiredForNextLevel() > 0 && gain >= HappinessRemainingRequired();
}

bool HappinessManagerService::PlayerIsInLastLevel() const {
    return savegameManager->HappinessLevel() >= static_cast<int>(happinessRequiredByLevel.size());
}

}    // namespace game
