/*
 * Adds up three separate biases, for retries, skill and payment. Each has its own switch in the
 * info and gives 0 when that is off.
 */
#include "DifficultyBias.h"

#include "data/WaglyConstants.h"
#include "engine/base/Preferences.h"
#include "engine/base/Process.h"
#include "engine/base/Strings.h"
#include "match3/board/setup/DynamicDifficultyInfo.h"

namespace game {

static float BiasOfRetries(const DynamicDifficultyInfo& info, int nRetries) {
    if (!info.retriesAffectDifficulty || nRetries < info.fromRetry) return 0;
    auto increments = Split(info.incrementPerRetry, ',');
    // The number of retries itself is the index, not the distance from fromRetry. With "1,2,4",
    // one retry gives 2, and five give the last entry, 4. An entry that isn't a number gives 0.
    auto index = std::min<std::size_t>(std::max(nRetries, 0), increments.size() - 1);
    return static_cast<float>(ParseInt(increments[index]).value_or(0));
}

// Without a reference for the level, the player counts as skilled.
static float BiasOfSkill(const DynamicDifficultyInfo& info, std::pair<float, float> reference) {
    if (!info.skillAffectDifficulty) return 0;
    auto& preferences = The<Preferences>();
    // The 1 keeps a player without retries from causing a division by zero.
    float own = preferences.GetFloat(WaglyConstants::PlayerPrefs_SkillAvgRemainingMovs) /
                (preferences.GetFloat(WaglyConstants::PlayerPrefs_SkillAvgRetries) + 1);
    float best = reference.first / (reference.second + 1);
    // A reference of 8 moves and 1 retry makes best 4, so the bounds are 3 and 1. An own value of
    // exactly 3 is normal, and exactly 1 is bad.
    if (own > 0.75f * best) return info.biasForSkilledPlayer;
    return own > 0.25f * best ? info.biasForNormalPlayer : info.biasForBadPlayer;
}

static float BiasOfProfile(const DynamicDifficultyInfo& info) {
    if (!info.playerProfileAffectDifficulty) return 0;
    bool isPayer = The<Preferences>().GetInt(WaglyConstants::PlayerPrefs_PlayerIsPayer) == 1;
    return isPayer ? info.biasPayerPlayer : info.biasNonPayerPlayer;
}

float GetDifficultyBias(const DynamicDifficultyInfo& info, int nRetries, std::pair<float, float> reference) {
    return BiasOfRetries(info, nRetries) + BiasOfSkill(info, reference) + BiasOfProfile(info);
}

}    // namespace game
