#include "YardTerrain.h"

#include "engine/motion/Animator.h"
#include "engine/navigation/NavMeshVolume.h"
#include "engine/scene/SceneObject.h"
#include "home/builder/grid/PlacementGrid.h"
#include "home/builder/zones/ZoneResortView.h"
#include "home/products/AreasManager.h"

namespace game {

void YardTerrain::Init(const AreasManager& areas) {
    areasManager = &areas;
    for (auto* locker : GetLockerAnimators()) locker->keepsState = true;

    std::vector<game::PlacementGrid::Zone> zones;
    for (auto& zone : zonesData) {
        zone->Init(areas.IsAreaUnlocked(zone->AreaName()));
        if (zone->IsUnlocked()) {
            zone->HideLockers();
            zone->RemoveLockerShadow();
        }
        zones.push_back({zone->AreaName(), zone->IsUnlocked(), zone->Colliders()});
    }
    placementGrid->Initialize(std::move(zones));
    placementGrid->InitializeGrid();
    placementGrid->CalculateTilesOfInnerColliders();
    placementGrid->OccupyLockedZones();
    placementGrid->UpdateAvailableTiles();
}

void YardTerrain::RefreshZones(std::span<const AreaName> unlockedAreas, bool forceShowLocker) {
    for (auto& zone : zonesData) {
        if (!zone) continue;
        bool unlocked = std::ranges::count(unlockedAreas, zone->AreaName()) > 0;
        for (auto* obstacle : Host().FindAllBelow<NavMeshObstacle>(Include::All))
            if (!obstacle->Host().FindAbove<ZoneResortView>()) obstacle->Host().Active(!unlocked);
        if (forceShowLocker) {
            zone->BlockDogs(!unlocked);
            zone->ShowLocker();
        } else {
            zone->RefreshZone(unlocked);
        }
    }
}

std::vector<ZoneResortView*> YardTerrain::GetUnlockedZones(int happinessLevel) const {
    std::vector<ZoneResortView*> found;
    for (auto& zone : zonesData)
        if (AreaIsUnlocked(zone->AreaName(), happinessLevel)) found.push_back(zone.Get());
    return found;
}

bool YardTerrain::AreaIsUnlocked(AreaName area, int happinessLevel) const {
    return areasManager && areasManager->GetUnlockLevelByAreaName(area) <= happinessLevel;
}

std::vector<Animator*> YardTerrain::GetLockerAnimators() const {
    std::vector<Animator*> lockers;
    for (auto& zone : zonesData)
        for (auto& locker : zone->LockerAnimators()) lockers.push_back(locker.Get());
    return lockers;
}

}    // namespace game
