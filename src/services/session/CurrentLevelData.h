#pragma once

#include "data/Engine.h"
#include "engine/base/Clock.h"
#include "engine/base/Process.h"
#include "engine/base/Record.h"

#include <string>

namespace game {

// What is counted while a level is played, for the statistics at its end.
struct CurrentLevelData {
    int continues = 0;
    std::string missionId;
    std::string levelName;
    int totalBoostersInitial = 0;
    int totalTriggersCreated = 0;
    int totalSingleTriggersUsed = 0;
    int totalComboTriggersUsed = 0;
    int quantityBuyLives = 0;
    int totalPUUsed = 0;
    int totalTiles = 0;
    int maxCombo = 0;
    int userMoves = 0;
    float progressLevel = 0;
    int userMaxMoves = 0;
    int totalReshuffles = 0;
    bool isEndlessMode = false;
    std::string terminationReason;
    DateTime startDate = The<Clock>().LocalNow();
    int powerUpSingleTileDestroy = 0;
    int powerUpCrossedRocket = 0;
    int powerUpColorBomb = 0;
    int boosterDoubleFrisby = 0;
    int boosterBHV = 0;
    int boosterMulticolor = 0;

    static Members Fields(auto list) {
        using C = CurrentLevelData;
        return list(Field("continues", &C::continues), Field("missionId", &C::missionId),
                    Field("levelName", &C::levelName), Field("totalBoostersInitial", &C::totalBoostersInitial),
                    Field("totalTriggersCreated", &C::totalTriggersCreated),
                    Field("totalSingleTriggersUsed", &C::totalSingleTriggersUsed),
                    Field("totalComboTriggersUsed", &C::totalComboTriggersUsed),
                    Field("quantityBuyLives", &C::quantityBuyLives), Field("totalPUUsed", &C::totalPUUsed),
                    Field("totalTiles", &C::totalTiles), Field("maxCombo", &C::maxCombo),
                    Field("userMoves", &C::userMoves), Field("progressLevel", &C::progressLevel),
                    Field("userMaxMoves", &C::userMaxMoves), Field("totalReshuffles", &C::totalReshuffles),
                    Field("isEndlessMode", &C::isEndlessMode), Field("terminationReason", &C::terminationReason),
                    Field("startDate", &C::startDate), Field("powerUpSingleTileDestroy", &C::powerUpSingleTileDestroy),
                    Field("powerUpCrossedRocket", &C::powerUpCrossedRocket),
                    Field("powerUpColorBomb", &C::powerUpColorBomb),
                    Field("boosterDoubleFrisby", &C::boosterDoubleFrisby), Field("boosterBHV", &C::boosterBHV),
                    Field("boosterMulticolor", &C::boosterMulticolor));
    }
};

}    // namespace game
