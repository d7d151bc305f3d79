#pragma once

#include "data/Engine.h"
#include "engine/base/Object.h"

namespace game {

class LevelEnd;

// Holds back the end of the level, from Take until Release or until it goes itself. It gives back only what it took,
// and to the level that it took it from. A copy holds nothing, so it may be a member of a component.
class LevelEndHold {
public:
    LevelEndHold() = default;
    LevelEndHold(const LevelEndHold&) {}
    LevelEndHold& operator=(const LevelEndHold&) = delete;
    ~LevelEndHold() { Release(); }

    void Take();       // once, and only while there is a level
    void Release();    // the level notices it 0.1 s later

private:
    Ref<LevelEnd> held;
};

}    // namespace game
