#pragma once

#include "data/Engine.h"
#include "engine/motion/Tween.h"

namespace engine {
class SceneObject;
}

namespace game::TilewickTools {

// Flies the object on a curve through three points. The middle one lies at middlePointPos (0 to 1) of the way, and
// curveOffset beside it. The caller may still choose the ease.
TweenPlan MoveTweenActionWithPath(SceneObject& objectToMove, Vector3 finalPosition, float animDuration,
                                  float curveOffset, float middlePointPos, std::function<void()> onDone);

}    // namespace game::TilewickTools
