#include "RoadMapsService.h"

#include "app/services/ServiceLocator.h"
#include "app/services/TimeManagerService.h"
#include "data/RemoteRecords.h"
#include "engine/base/Strings.h"
#include "services/config/RemoteConfigManager.h"
#include "services/economy/ProductReceivedManagerService.h"
#include "services/save/SavegameManagerService.h"
#include "services/session/GameSessionData.h"
#include "services/shop/PurchaseManagerService.h"
#include "services/time/Calendar.h"

namespace game {

static const TypeTable roadMapTypes{Type::Of<RoadMapsService, LoadableComponent>("Services.RoadMapsService")};

static SavegameManagerService& Progress() { return Service<SavegameManagerService>(); }

void RoadMapsService::Execute() {
    LoadableComponent::Execute();
    if (!std::exchange(resetClaimedProductsList, false)) return;
    Saved().indexesOfClaimedPrizes.clear();
    Saved().currentPhaseIndex = 0;
    Progress().Save();
}

void RoadMapsService::ExecuteAfterRemoteConfig() {
    phases = GetRoadMapPhaseDataList();
    EnterPublishedWindow();
    Progress().Save();
    replacements = Progress().OnSavegameReplaced.Subscribe([this] { EnterPublishedWindow(); });
}

// ---- The time window

void RoadMapsService::EnterPublishedWindow() {
    auto& remote = Service<RemoteConfigManager>();
    auto& saved = Saved();
    auto startDate = remote.GetDateValue(roadMapsLiveOpSo->startDateRemoteConfigKey);
    bool wasNeverWritten = !saved.initialized && saved.startDate.empty();
    if (wasNeverWritten || IsEarlier(saved.startDate, startDate)) saved = {.initialized = true};

    viewData = {};
    if (!CanClaimAnyPrize()) return;
    viewData = {.iconPrefabToShow = roadMapsLiveOpSo->iconPrefabToShow,
                .endDate = remote.GetDateValue(roadMapsLiveOpSo->endDateRemoteConfigKey),
                .hasBeenInitialized = true,
                .minimumLevelToBeShown = remote.GetIntValue(roadMapsLiveOpSo->minimumLevelConfigKey),
                .startDate = startDate};
    // The record keeps the dates of the latest window that was ever published. With those of an earlier one it would be
    // reset when the latest is published again, and without a date it would never be reset again.
    if (!startDate.empty() && !IsEarlier(startDate, saved.startDate)) {
        saved.startDate = viewData.startDate;
        saved.endDate = viewData.endDate;
    }
    saved.started = saved.hasBeenShownBefore = false;
    saved.initialized = true;
    GameSessionData::Find()->HasToCheckRoadMap = true;
}

bool RoadMapsService::IsActive() const {
    if (forceActivation) return true;
    if (!viewData.hasBeenInitialized) return false;
    return forceEventStatus || (Service<RemoteConfigManager>().GetBooleanValue(RemoteConfigStrings::RoadMapActive) &&
                                Progress().MaxLevelWon() >= viewData.minimumLevelToBeShown &&
                                Service<TimeManagerService>().AreWeOnTimeSpan(viewData.startDate, viewData.endDate));
}

RoadMapData& RoadMapsService::GetSavedRoadMapLiveOpStatusInfo() const { return Progress().RoadMapData(); }
bool RoadMapsService::HasBeenShownBefore() const { return Saved().hasBeenShownBefore; }

void RoadMapsService::StartLiveOp() {
    if (Saved().started) return;
    Saved().started = Saved().hasBeenShownBefore = true;
    Progress().Save();
}

void RoadMapsService::UpdateStartDate() {
    if (viewData.hasBeenInitialized) Progress().Save();
}

// ---- Phases

std::vector<RoadMapPhaseData> RoadMapsService::GetRoadMapPhaseDataList() const {
    auto& remote = Service<RemoteConfigManager>();
    constexpr auto key = RemoteConfigStrings::RoadmapBundleIndexes;
    auto published = remote.GetArrayValue<RoadMapPhaseRemoteData>(key);
    auto& catalogue = bundlesList->bundlesListItems;
    std::vector<RoadMapPhaseData> list;
    for (int index : published.BundleIndexes) {
        if (index < 0 || index >= std::ssize(catalogue)) {
            remote.LogProblems(key, {Format("there is no bundle {0}, and so no road map", index)});
            return {};
        }
        list.push_back({catalogue[index], static_cast<int>(list.size())});
    }
    return list;
}

int RoadMapsService::GetCurrentPhase() const { return static_cast<int>(Saved().indexesOfClaimedPrizes.size()); }
bool RoadMapsService::CanClaimAnyPrize() const { return GetCurrentPhase() < std::ssize(phases); }

std::shared_ptr<AdoptedDog> RoadMapsService::ClaimCurrentPhase() {
    if (!CanClaimAnyPrize()) return nullptr;
    SavedTogether claim(Progress());
    auto& bundle = *phases.at(GetCurrentPhase()).bundle;
    Service<ProductReceivedManagerService>().AddProductReceivedList(bundle.ProductReceivedList(),
                                                                    {ItemCollectedSource::ROAD_MAP, GetRoadMapName()});
    UpdateCurrentPhase();
    return PurchaseManagerService::AdoptDogOf(bundle);
}

void RoadMapsService::UpdateCurrentPhase() {
    auto& saved = Saved();
    saved.indexesOfClaimedPrizes.push_back(GetCurrentPhase());
    saved.currentPhaseIndex = GetCurrentPhase();
    // A saved start date that still lies ahead was written by a wrong clock. As an offer is taken now, the record
    // belongs to the present window.
    if (LiesAhead(DateTime::Parse(saved.startDate))) {
        saved.startDate = viewData.startDate;
        saved.endDate = viewData.endDate;
    }
    Progress().Save();
}

}    // namespace game
