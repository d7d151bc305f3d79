#include "EagleFlyMovement.h"

#include "engine/base/Process.h"
#include "engine/base/Random.h"
#include "engine/motion/Moves.h"
#include "engine/scene/SceneObject.h"

namespace game {

EagleMovementType EagleFlyMovement::ChangeCurrentCurrentMovementType() {
    return The<Random>().Range(0, 2) == 0 ? EagleMovementType::Horizontal : EagleMovementType::Vertical;
}

void EagleFlyMovement::OnStart() { StartRoutine(Fly()); }

Routine EagleFlyMovement::Fly() {
    const float height = spriteHorizontal->Position().y;
    for (auto type = initialMovementType;; type = ChangeCurrentCurrentMovementType()) {
        co_await Seconds{1};
        const bool isHorizontal = type == EagleMovementType::Horizontal;
        const EagleMovement way = isHorizontal ? horizontalEagleMovement : verticalEagleMovement;
        Ref<SceneObject> eagle = isHorizontal ? spriteHorizontal : spriteVertical;
        spriteHorizontal->Active(isHorizontal);
        spriteVertical->Active(!isHorizontal);

        Vector3 start = Mix(way.PointA, way.PointB, The<Random>().Value());
        start.y = height;
        Vector3 end = start;
        (isHorizontal ? end.x : end.z) = way.EndPoint;
        eagle->Position(start);
        Tween flight = Move(*eagle, end, (end - start).Length() / speed).Ease(Ease::Linear).Target(*this);
        while (flight.IsRunning()) co_await NextFrame{};

        eagle->Active(false);
        co_await Seconds{hiddenTime};
    }
}

}    // namespace game
