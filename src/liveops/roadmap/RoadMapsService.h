#pragma once

#include "app/services/LoadableComponent.h"
#include "data/RoadMap.h"

#include <memory>

namespace game {

struct AdoptedDog;
struct RoadMapData;

// A row of bundles, free and premium, that are taken strictly in their order while the road map's window is open. The row
// and the dates are read when the remote values have come. Whatever changes the progress saves.
class RoadMapsService : public LoadableComponent, public IExecutableAfterRemoteConfig {
public:
    void Execute() override;
    void ExecuteAfterRemoteConfig() override;

    bool IsActive() const;
    bool HasBeenShownBefore() const;    // in this run of the game
    void StartLiveOp();
    void UpdateStartDate();
    RoadMapLiveOpViewData GetViewData() const { return viewData; }    // not initialised if no offer was left to take
    RoadMapData& GetSavedRoadMapLiveOpStatusInfo() const;
    static std::string GetRoadMapName() { return "roadMapLiveOpSO"; }

    std::vector<RoadMapPhaseData> GetRoadMapPhaseDataList() const;    // none when one of them isn't in the catalogue
    bool CanClaimAnyPrize() const;
    int GetCurrentPhase() const;    // the first that isn't taken

    // Takes a free phase. A dog that was in it is adopted, and still to be brought into the yard.
    std::shared_ptr<AdoptedDog> ClaimCurrentPhase();
    void UpdateCurrentPhase();    // after the bundle of a premium phase was granted

    RoadMapsLiveOpSo* roadMapsLiveOpSo = nullptr;
    BundlesList* bundlesList = nullptr;

    // For developers
    bool resetClaimedProductsList = false;    // when the game starts
    bool forceActivation = false;             // active whatever else holds
    bool forceEventStatus = false;            // active as soon as it has view data

    static Members Fields(auto list) {
        return Extend<LoadableComponent, &RoadMapsService::roadMapsLiveOpSo, &RoadMapsService::bundlesList,
                      &RoadMapsService::resetClaimedProductsList, &RoadMapsService::forceActivation,
                      &RoadMapsService::forceEventStatus>(list);
    }

private:
    RoadMapData& Saved() const { return GetSavedRoadMapLiveOpStatusInfo(); }
    void EnterPublishedWindow();    // doesn't save

    std::vector<RoadMapPhaseData> phases;
    RoadMapLiveOpViewData viewData;
    Connection replacements;
};

}    // namespace game
