#pragma once

#include "data/Engine.h"
#include "engine/base/Record.h"

#include <string>

namespace game {

// How a level becomes easier or harder for this player. Each bias is added to the difficulty of its boards.
struct DynamicDifficultyInfo {
    bool retriesAffectDifficulty = false;
    int fromRetry = 0;
    std::string incrementPerRetry;    // whole numbers, parted by ","
    bool skillAffectDifficulty = false;
    float biasForSkilledPlayer = 0, biasForNormalPlayer = 0, biasForBadPlayer = 0;
    bool playerProfileAffectDifficulty = false;
    float biasPayerPlayer = 0, biasNonPayerPlayer = 0;

    static Members Fields(auto list) {
        using D = DynamicDifficultyInfo;
        return list(Field("retriesAffectDifficulty", &D::retriesAffectDifficulty), Field("fromRetry", &D::fromRetry),
                    Field("incrementPerRetry", &D::incrementPerRetry),
                    Field("skillAffectDifficulty", &D::skillAffectDifficulty),
                    Field("biasForSkilledPlayer", &D::biasForSkilledPlayer),
                    Field("biasForNormalPlayer", &D::biasForNormalPlayer),
                    Field("biasForBadPlayer", &D::biasForBadPlayer),
                    Field("playerProfileAffectDifficulty", &D::playerProfileAffectDifficulty),
                    Field("biasPayerPlayer", &D::biasPayerPlayer), Field("biasNonPayerPlayer", &D::biasNonPayerPlayer));
    }
};

}    // namespace game
