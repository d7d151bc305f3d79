#pragma once

#include "data/Engine.h"
#include "engine/base/Math.h"

#include <vector>

namespace game {

// What one of the elements carries that fly to a counter when a reward is collected.
struct TrailData {
    int quantity = 0;
    Vector3 offset;
};

namespace TrailsUtils {

// Splits the quantity into parts of the given size, and one with the rest. Throws for a size below 1.
std::vector<TrailData> GenerateTrailDataList(int quantity, int quantityForEachTrail);

}    // namespace TrailsUtils
}    // namespace game
