#include "TilewickTools.h"

#include "engine/motion/Moves.h"
#include "engine/scene/SceneObject.h"

namespace game::TilewickTools {

TweenPlan MoveTweenActionWithPath(SceneObject& objectToMove, Vector3 finalPosition, float animDuration,
                                  float curveOffset, float middlePointPos, std::function<void()> onDone) {
    auto from = objectToMove.Position();
    auto middle = Mix(from, finalPosition, std::clamp(middlePointPos, 0.0f, 1.0f));
    auto beside = Vector3{middle.y, middle.x, middle.z}.Unit() * curveOffset;
    return MovePath(objectToMove, {from, middle - beside - Vector3{0, 0, 1}, finalPosition}, animDuration)
        .OnComplete(std::move(onDone));
}

}    // namespace game::TilewickTools
