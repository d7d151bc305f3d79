#include "VantorAnalyticsManagerService.h"

#include "app/services/ServiceLocator.h"
#include "services/session/CurrentLevelData.h"
#include "services/session/GameSessionData.h"

namespace game {

static platform::TextPairs MissionOf(const CurrentLevelData& info) {
    platform::TextPairs mission;
    for (auto [key, count] : {std::pair("continues", info.continues),
                              {"maxCombo", info.maxCombo},
                              {"totalBoostersCombo", info.totalTriggersCreated},
                              {"totalBoostersInitial", info.totalBoostersInitial},
                              {"totalDoubleBoostersComboUsed", info.totalComboTriggersUsed},
                              {"totalPUUsed", info.totalPUUsed},
                              {"totalReshuffles", info.totalReshuffles},
                              {"totalSingleBoostersComboUsed", info.totalSingleTriggersUsed},
                              {"totalTiles", info.totalTiles}})
        mission.emplace_back(key, std::to_string(count));
    return mission;
}

void VantorAnalyticsManagerService::Execute() {
    LoadableComponent::Execute();
    gameSessionData = ServiceLocator::Instance().GetModel<GameSessionData>();
}

void VantorAnalyticsManagerService::LevelStart() const { Log(Outcome::Start); }
void VantorAnalyticsManagerService::LevelComplete(const CurrentLevelData& info) const {
    Log(Outcome::Complete, MissionOf(info));
}
void VantorAnalyticsManagerService::LevelFail(const CurrentLevelData& info) const {
    Log(Outcome::Fail, MissionOf(info));
}
void VantorAnalyticsManagerService::LevelQuit(const CurrentLevelData& info) const {
    Log(Outcome::Quit, MissionOf(info));
}

void VantorAnalyticsManagerService::Log(Outcome outcome, const platform::TextPairs& mission) const {
    auto& statistics = The<platform::Backend>().levelStatistics;
    if (statistics.IsEnabled())
        statistics.Log(outcome, "Level_" + std::to_string(gameSessionData->CurrentLevel), mission);
}

}    // namespace game
