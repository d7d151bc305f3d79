#include "InGameRetriesManagerService.h"

#include "app/services/ServiceLocator.h"
#include "data/RemoteRecords.h"
#include "data/WaglyConstants.h"
#include "engine/base/Preferences.h"
#include "engine/base/Strings.h"
#include "services/config/RemoteConfigManager.h"
#include "services/session/GameSessionData.h"

namespace game {

static const TypeTable retriesTypes{
    Type::Of<InGameRetriesManagerService, LoadableComponent>("Services.InGameRetriesManagerService")};

static int RetriedLevel() { return GameSessionData::Find()->CurrentLevel; }

// ---- Continues in a row

int InGameRetriesManagerService::GetLevelRetriesInSameRow() const {
    auto& counts = GameSessionData::Find()->RetriesInSameRow;
    auto found = counts.find(RetriedLevel());
    return found == counts.end() ? 0 : found->second;
}

void InGameRetriesManagerService::IncrementLevelRetriesForSameRow() {
    ++GameSessionData::Find()->RetriesInSameRow[RetriedLevel()];
}

void InGameRetriesManagerService::ResetLevelRetriesInSameRow() {
    GameSessionData::Find()->RetriesInSameRow.erase(RetriedLevel());
}

// ---- Tries in total

static std::string RetriesKey() { return Format(WaglyConstants::RETRIES_LEVEL_INFO_KEY, RetriedLevel()); }

static void StoreRetries(int retries) {
    The<Preferences>().SetString(RetriesKey(), WriteJson(Write(RetriesLevelInfo{RetriedLevel(), retries})));
}

RetriesLevelInfo InGameRetriesManagerService::GetLevelRetriesInTotal() const {
    RetriesLevelInfo info{.currentLevel = RetriedLevel()};
    if (auto text = The<Preferences>().GetString(RetriesKey()); !text.empty())
        for (auto& problem : ReadJson(text, info)) LogWarning(RetriesKey() + ": " + problem);
    return info;
}

void InGameRetriesManagerService::IncrementLevelRetriesTotal() { StoreRetries(GetLevelRetriesInTotal().nRetries + 1); }

void InGameRetriesManagerService::DecrementLevelRetriesTotal() {
    StoreRetries(std::max(GetLevelRetriesInTotal().nRetries, 1) - 1);
}

void InGameRetriesManagerService::ResetLevelRetriesTotalOfCurrentLevel() {
    LogInfo(Format("[InGameRetriesManager] Reset Level Retries Total Of CurrentLevel {0}", RetriedLevel()));
    StoreRetries(0);
}

// ---- Prices

int InGameRetriesManagerService::GetCoinsByContinue(int retry) const {
    auto costs = Service<RemoteConfigManager>().GetArrayValue<GemCost>(RemoteConfigStrings::GemCosts).GemsCost;
    if (costs.empty()) return priceExtraMoves;
    int price = costs[std::clamp(retry, 0, static_cast<int>(costs.size()) - 1)];
    return std::max(priceExtraMoves, std::min(price, costs.back()));
}

}    // namespace game
