#pragma once

#include "data/Engine.h"
#include "engine/scene/SceneObject.h"

namespace game {

// How the board is looked at on a screen that is held one way.
struct MosraGameCameraConfig {
    float margin = 0;
    Vector3 focusOffset;
    float smoothSpeed = 0;
    float enableScrollDelay = 0;    // seconds
    Ref<SceneObject> boardFloor;
    Vector3 bottomMaskOffset, topMaskOffset;
    Vector2 maskScale;
};

}    // namespace game
