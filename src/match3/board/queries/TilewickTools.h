#pragma once

#include "data/Engine.h"
#include "engine/motion/Tween.h"

namespace engine {
class SceneObject;
}

namespace game::TilewickTools {

// Flies on a curve through three points. The middle one lies at that part of the way, and so far beside it. The caller
// may still choose the ease.
TweenPlan MoveTweenActionWithPath(SceneObject& objectToMove, Vector3 finalPosition, float animDuration,
                                  float curveOffset, float middlePointPos, std::function<void()> onDone);

}    // namespace game::TilewickTools
