#pragma once

#include "data/Engine.h"
#include "data/RewardTypes.h"
#include "engine/scene/Component.h"
#include "services/session/CurrentLevelData.h"

namespace game {

class Match3BoardElement;

// Counts what happens in one attempt at a level, from the start of the game until it is won. The level's states
// complete the record and report it.
class GameStatsCollector : public Component {
public:
    void Init() { currentLevelInfo = {}; }

    CurrentLevelData currentLevelInfo;

    void OnEnable() override;
    void OnDisable() override;

private:
    void HandleOnStartGame();
    void StartCounting();
    void CountElement(Match3BoardElement& element);
    void CountPowerUp(PowerUpType type);

    bool isGameStarted = false;
    Connections level, counters;
};

}    // namespace game
