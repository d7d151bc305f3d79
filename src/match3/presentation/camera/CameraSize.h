#pragma once

#include "data/Engine.h"
#include "engine/scene/Component.h"

namespace game {

// Places the level's cameras on the board.
class CameraSize : public Component {
public:
    static inline Event<> OnFinishCameraScroll;    // the cameras have been centred on the board
};

}    // namespace game
