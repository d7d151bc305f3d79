#pragma once

#include <utility>

namespace game {

struct DynamicDifficultyInfo;

// How much harder a level becomes for this player, by the retries of it, by how well the player does and by whether the
// player has ever paid. The reference is what good players reach around this level on average: the moves that are left,
// and the retries.
float GetDifficultyBias(const DynamicDifficultyInfo& info, int nRetries, std::pair<float, float> reference);

}    // namespace game
