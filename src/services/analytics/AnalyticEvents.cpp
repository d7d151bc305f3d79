#include "AnalyticEvents.h"

#include "engine/base/Process.h"
#include "engine/base/Strings.h"
#include "services/session/CurrentLevelData.h"

#include <cmath>

namespace game::AnalyticEvents {

static void AddMissionCommonParameters(AnalyticGameEvent& event, const CurrentLevelData& level) {
    event.AddParameter("mission_id", level.missionId)
        .AddParameter("level_name", level.levelName)
        .AddParameter("endless_mode", level.isEndlessMode ? 1 : 0);
}

LevelStart::LevelStart(const CurrentLevelData& levelInfo) : AnalyticGameEvent("level_start") {
    AddMissionCommonParameters(*this, levelInfo);
}

LevelEnd::LevelEnd(const CurrentLevelData& levelInfo, int result, bool /*inGame*/) : AnalyticGameEvent("level_end") {
    auto& level = levelInfo;
    bool countsMoves = level.userMaxMoves > 0;
    int remainingMoves =
        countsMoves ? level.userMaxMoves + level.continues * level.quantityBuyLives - level.userMoves : 0;
    auto progress = std::min(std::lrint(level.progressLevel), 100L);    // a half goes to the even neighbour
    AddMissionCommonParameters(*this, level);
    AddParameter("success", result);
    AddParameter("mission_initials", level.userMaxMoves);
    AddParameter("mission_results", Format("{0}_{1}_{2}_{3}", remainingMoves, level.totalTriggersCreated,
                                           level.totalReshuffles, progress));
    AddParameter("mission_help", Format("{0}_{1}_{2}_{3}_{4}_{5}_{6}", level.boosterDoubleFrisby, level.boosterBHV,
                                        level.boosterMulticolor, level.powerUpSingleTileDestroy,
                                        level.powerUpCrossedRocket, level.powerUpColorBomb, level.continues));
}

struct InitialChecks {
    int eventID = 0;
};

FirstInitialCheck::FirstInitialCheck(const std::string& check_id)
    : AnalyticGameEvent("first_initial_check",
                        {{"check_id", check_id}, {"check_id_num", The<InitialChecks>().eventID++}}) {}

}    // namespace game::AnalyticEvents
