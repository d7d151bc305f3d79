#include "TrailsUtils.h"

#include <stdexcept>

namespace game::TrailsUtils {

std::vector<TrailData> GenerateTrailDataList(int quantity, int quantityForEachTrail) {
    if (quantityForEachTrail < 1) throw std::invalid_argument("[TrailsUtils] A trail carries at least 1");
    std::vector<TrailData> trails;
    for (; quantity > quantityForEachTrail; quantity -= quantityForEachTrail) trails.push_back({quantityForEachTrail});
    trails.push_back({quantity});
    return trails;
}

}    // namespace game::TrailsUtils
