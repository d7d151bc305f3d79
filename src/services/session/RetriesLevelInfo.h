#pragma once

#include "data/Engine.h"
#include "engine/base/Record.h"

namespace game {

// How often a level was tried again.
struct RetriesLevelInfo {
    int currentLevel = 0;
    int nRetries = 0;
    static Members Fields(auto list) {
        return list(Field("currentLevel", &RetriesLevelInfo::currentLevel),
                    Field("nRetries", &RetriesLevelInfo::nRetries));
    }
};

}    // namespace game
