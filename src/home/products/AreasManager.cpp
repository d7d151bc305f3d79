#include "AreasManager.h"

#include "app/services/ServiceLocator.h"
#include "data/FindEntry.h"
#include "services/economy/ProductReceivedManagerService.h"
#include "services/save/SavegameManagerService.h"

namespace game {

static const TypeTable areasManagerTypes{Type::Of<AreasManager, LoadableComponent>("Services.AreasManager")};

void AreasManager::Execute() {
    LoadableComponent::Execute();
    IsUnlocking = false;
    savegameManager = &Service<SavegameManagerService>();
}

// ---- Searches

const Area* AreasManager::GetAreaByUnlockLevel(int level) const {
    return FindEntry(LockedAreasList(), &Area::unlockAtHappinessLevel, level);
}

AreaName AreasManager::GetAreaNameByUnlockLevel(int level) const {
    auto* area = GetAreaByUnlockLevel(level);
    return area ? area->areaName : AreaName::None;
}

const Area* AreasManager::GetAreaByAreaName(AreaName areaName) const {
    return FindEntry(LockedAreasList(), &Area::areaName, areaName);
}

const Area* AreasManager::GetAreaByAreaStringName(std::string_view name) const {
    return FindEntry(LockedAreasList(), [](auto& area) { return NameOf(area.areaName); }, name);
}

int AreasManager::GetUnlockLevelByAreaName(AreaName areaName) const {
    auto* area = GetAreaByAreaName(areaName);
    return area ? area->unlockAtHappinessLevel : 0;
}

const std::vector<ProductReceived>* AreasManager::GetRewardsByArea(AreaName areaName) const {
    auto* area = GetAreaByAreaName(areaName);
    return area ? &area->rewards : nullptr;
}

// ---- Opening

bool AreasManager::ZoneIsInsideNotUnlockList(AreaName areaName) const {
    return std::ranges::count(areasToNotUnlock, areaName) > 0;
}

bool AreasManager::IsAreaUnlocked(AreaName areaName) const {
    return std::ranges::count(savegameManager->UnlockedUnlockedAreaNameList(), areaName) > 0;
}

bool AreasManager::IsOpenOrDue(AreaName areaName) const {
    return IsAreaUnlocked(areaName) || GetUnlockLevelByAreaName(areaName) <= savegameManager->HappinessLevel();
}

const Area* AreasManager::NextArea() const {
    for (auto& area : LockedAreasList())
        if (!IsOpenOrDue(area.areaName)) return &area;
    return nullptr;
}

bool AreasManager::HasZoneToUnlock() const {
    auto* area = GetAreaByUnlockLevel(savegameManager->HappinessLevel());
    return area && std::ranges::count(zones, area->areaName) > 0 && !ZoneIsInsideNotUnlockList(area->areaName) &&
           !IsAreaUnlocked(area->areaName);
}

void AreasManager::CollectAreaRewards(const Area& area) const {
    Service<ProductReceivedManagerService>().AddProductReceivedList(
        area.rewards, {.itemCollectedSource = ItemCollectedSource::LEVEL_UP,
                       .productName = std::to_string(area.unlockAtHappinessLevel),
                       .useTrailsToIncrementCoinsQuantity = true});
    savegameManager->Save();
}

}    // namespace game
