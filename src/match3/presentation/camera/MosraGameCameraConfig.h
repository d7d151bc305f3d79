#pragma once

#include "data/Engine.h"
#include "engine/scene/SceneObject.h"

namespace game {

// The length of the screen's shorter side in the units of the level's interface. Squarish screens show more.
inline float ShorterSide(float aspect) { return 1080 * std::max(1.0f, 1.32f * std::min(aspect, 1 / aspect)); }

// What the interface takes along each edge of the screen.
struct ScreenEdges {
    float left = 0, bottom = 0, right = 0, top = 0;
};

// How the board is looked at on a screen that is held one way.
struct MosraGameCameraConfig {
    float margin = 0;       // around the cells, in units: their frame is to be seen too
    Vector3 focusOffset;    // from the middle of the board to that of the screen
    float smoothSpeed = 0;
    float enableScrollDelay = 0;    // seconds
    Ref<SceneObject> boardFloor;
    Vector3 bottomMaskOffset, topMaskOffset;
    Vector2 maskScale;
    ScreenEdges keptFree;
    bool showsAllRows = false;    // also of a tall board, whose upper ones would lie under the interface
};

}    // namespace game
