#pragma once

#include "data/Engine.h"
#include "data/YardTypes.h"
#include "engine/scene/Component.h"

#include <span>

namespace engine {
class Animator;
}

namespace game {

class AreasManager;
class PlacementGrid;
class ZoneResortView;

// A piece of the yard with one grid, and the zones that this is divided into. A navigation obstacle in a zone blocks
// while that zone is locked, one outside all zones while the last zone is.
class YardTerrain : public Component {
public:
    void Init(const AreasManager& areas);    // at every load
    void RefreshZones(std::span<const AreaName> unlockedAreas, bool forceShowLocker);

    // These go by the happiness level alone, whether a zone has been opened yet or not.
    std::vector<ZoneResortView*> GetUnlockedZones(int happinessLevel) const;
    bool AreaIsUnlocked(AreaName area, int happinessLevel) const;

    std::vector<Animator*> GetLockerAnimators() const;
    const std::vector<Ref<ZoneResortView>>& ZonesData() const { return zonesData; }
    game::PlacementGrid& PlacementGrid() const { return *placementGrid; }

    Ref<game::PlacementGrid> placementGrid;
    std::vector<Ref<ZoneResortView>> zonesData;

private:
    const AreasManager* areasManager = nullptr;
};

}    // namespace game
