#pragma once

#include "app/services/LoadableComponent.h"
#include "data/Areas.h"

namespace game {

class SavegameManagerService;

// The areas of the yard: at which happiness each opens, what it brings, and whether one is waiting to be opened.
class AreasManager : public LoadableComponent {
public:
    void Execute() override;
    void Init(std::vector<AreaName> zonesInYard) { zones = std::move(zonesInYard); }    // the area of each zone view

    // The searches answer null, None or 0 for what isn't listed.
    const std::vector<Area>& LockedAreasList() const { return lockedAreasList->lockedAreasList; }
    const Area* GetAreaByUnlockLevel(int level) const;
    AreaName GetAreaNameByUnlockLevel(int level) const;
    const Area* GetAreaByAreaName(AreaName areaName) const;
    const Area* GetAreaByAreaStringName(std::string_view name) const;
    int GetUnlockLevelByAreaName(AreaName areaName) const;
    const std::vector<ProductReceived>* GetRewardsByArea(AreaName areaName) const;

    bool ZoneIsInsideNotUnlockList(AreaName areaName) const;
    bool IsAreaUnlocked(AreaName areaName) const;
    bool IsOpenOrDue(AreaName areaName) const;          // areas stay open when a sale lowers the happiness
    const Area* NextArea() const;                       // the first that needs more happiness; null if none does
    bool HasZoneToUnlock() const;                       // that of exactly the present happiness level
    void CollectAreaRewards(const Area& area) const;    // and saves

    bool IsUnlocking = false;    // a zone's lock is being broken

    game::LockedAreasList* lockedAreasList = nullptr;
    std::vector<AreaName> areasToNotUnlock;    // "coming soon": no happiness opens them

    static Members Fields(auto list) {
        return Extend<LoadableComponent, &AreasManager::lockedAreasList, &AreasManager::areasToNotUnlock>(list);
    }

private:
    SavegameManagerService* savegameManager = nullptr;
    std::vector<AreaName> zones;
};

}    // namespace game
