#pragma once

#include "data/Engine.h"
#include "engine/scene/Component.h"

#include <string>

namespace game {

class GameFSM;

// Reports each tap, each match and each look at the settings in the very first level, where new players are lost.
class FirstLevelReporter : public Component {
public:
    Ref<GameFSM> gameFSM;

    void OnEnable() override;
    void OnDisable() override;

private:
    void HandleOnStartGame();
    void Report(const std::string& action, const std::string& place) const;

    double startTime = 0;
    Connection starts;
    Connections play;
};

}    // namespace game
