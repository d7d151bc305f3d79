#pragma once

#include "data/Engine.h"
#include "engine/base/Record.h"

namespace game {

// How many moves the endless mode takes away from a level: a number between these, both included.
struct InfiniteModeInfo {
    int minValue = 0;
    int maxValue = 0;

    static Members Fields(auto list) {
        return list(Field("minv", &InfiniteModeInfo::minValue), Field("maxv", &InfiniteModeInfo::maxValue));
    }
};

}    // namespace game
