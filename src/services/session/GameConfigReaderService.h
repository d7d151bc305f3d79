#pragma once

#include "app/services/LoadableComponent.h"
#include "services/session/GameConfig.h"

namespace game {

// Hands out the game's settings.
class GameConfigReaderService : public LoadableComponent {
public:
    const game::GameConfig& GameConfig() const {
        static const game::GameConfig defaults;
        return gameConfig ? *gameConfig : defaults;
    }

    game::GameConfig* gameConfig = nullptr;

    static Members Fields(auto list) { return Extend<LoadableComponent, &GameConfigReaderService::gameConfig>(list); }
};

}    // namespace game
