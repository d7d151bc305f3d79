#pragma once

#include "data/Leaderboard.h"
#include "data/MicroQuest.h"
#include "data/Streak.h"

namespace game {

struct LevelGame;

// What the popup before a level shows.
struct BaseLevelInfoPopupData {
    int BlockLevelInfoCloseUntil = 0;    // before a level with a lower id it can't be cancelled
    std::vector<UserScoreData> LeaderboardServiceSortedCachedUsers;    // the best first
    std::string CurrentUser;                                           // the player's id among them, if any
    MicroQuestInitialTupleValue MicroquestInitialTupleValue;
    game::MicroQuestEventViewData MicroQuestEventViewData;
    bool MicoquestActive = false;
    bool PlayerIsInTournament = false;
    const game::LevelGame* LevelGame = nullptr;
};

// Before a level of the campaign.
struct LevelInfoPopupData : BaseLevelInfoPopupData {
    StreakSpriteViewData streakSpriteSpriteData;
    int maxLevelWon = 0;
    int extraMovementsWaglyPassNumber = 0;    // of the season pass
};

}    // namespace game
