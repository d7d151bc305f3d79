#pragma once

#include "data/Engine.h"
#include "engine/input/Gestures.h"

namespace game {

// How much closer the fingers have come in this frame, as a part of their distance now: below 0 while they spread, and
// 0 where they lie on one point.
inline float PinchedBy(const Pinch& pinch) {
    float before = (pinch.first.before - pinch.second.before).Length();
    float now = (pinch.first.position - pinch.second.position).Length();
    return before > 0 && now > 0 ? before / now - 1 : 0;
}

}    // namespace game
