#pragma once

#include "data/Engine.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace game {

enum class EagleMovementType { Vertical, Horizontal };    // along z, along x

struct EagleMovement {
    Vector3 PointA, PointB;    // a flight begins between them
    float EndPoint = 0;        // the flight ends at this z, or at this x if it is horizontal
};

// Now and then an eagle crosses the sky, at the height of `spriteHorizontal`.
class EagleFlyMovement : public Component {
public:
    EagleMovement horizontalEagleMovement, verticalEagleMovement;
    Ref<SceneObject> spriteHorizontal, spriteVertical;    // an eagle that looks each way
    float speed = 5;                                      // units a second
    float hiddenTime = 0;                                 // seconds between two flights; one second is added
    EagleMovementType initialMovementType = EagleMovementType::Vertical;

    static EagleMovementType ChangeCurrentCurrentMovementType();    // either, by chance

    void OnStart() override;

private:
    Routine Fly();
};

}    // namespace game
