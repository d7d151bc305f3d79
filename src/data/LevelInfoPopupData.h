#pragma once

#include "data/Leaderboard.h"
#include "data/MicroQuest.h"
#include "data/Streak.h"

namespace game {

struct LevelGame;

// What the popup before a level shows.
struct BaseLevelInfoPopupData {
    int BlockLevelInfoCloseUntil = 0;    // levels with a lower id have to be played: the popup can't be cancelled
    std::vector<UserScoreData> LeaderboardServiceSortedCachedUsers;    // the best first
    std::string CurrentUser;    // the player's own id in the leaderboard, if there is one
    MicroQuestInitialTupleValue MicroquestInitialTupleValue;
    game::MicroQuestEventViewData MicroQuestEventViewData;
    bool MicoquestActive = false;
    bool PlayerIsInTournament = false;
    const game::LevelGame* LevelGame = nullptr;
};

// What the popup shows in addition before a level of the campaign.
struct LevelInfoPopupData : BaseLevelInfoPopupData {
    StreakSpriteViewData streakSpriteSpriteData;
    int maxLevelWon = 0;
    int extraMovementsWaglyPassNumber = 0;    // of the season pass
};

}    // namespace game
