#pragma once

#include "data/Engine.h"
#include "engine/base/Record.h"
#include "engine/scene/Component.h"

namespace game {

// A rule of one board that its level file lists, such as ground that spreads.
class AbstractBoardController : public Component {
public:
    void OnCreate() override {
        if (autoInit) Initialize();
    }
    void Initialize(bool /*forceInit*/ = false) { initialized = true; }

    bool initialized = false;
    bool autoInit = false;

    static Members Fields(auto list) { return list(Field("autoInit", &AbstractBoardController::autoInit)); }
};

}    // namespace game
