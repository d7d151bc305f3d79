#pragma once

#include "engine/base/Math.h"
#include "match3/board/play/MoveDefinition.h"

namespace game {

// The game's falling settings, with its own landing and with portals.
struct BH_MoveDefinition : MoveDefinition {
    Vector3 punchScale{0.03f, 0, 0};    // squeezes a tile that lands

    float portalEnterOffset = 0.5f;    // how far a tile sinks into the entrance
    float portalExitOffset = 0.5f;     // how far above the exit it appears
    float portalEnterDuration = 0.17f;

    static Members Fields(auto list) {
        return Extend<MoveDefinition, &BH_MoveDefinition::punchScale, &BH_MoveDefinition::portalEnterOffset,
                      &BH_MoveDefinition::portalExitOffset, &BH_MoveDefinition::portalEnterDuration>(list);
    }
};

}    // namespace game
