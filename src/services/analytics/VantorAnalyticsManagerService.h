#pragma once

#include "app/services/LoadableComponent.h"
#include "platform/Backend.h"

namespace game {

struct CurrentLevelData;
class GameSessionData;

// Counts how levels go, apart from the game's own events and only where the device allows it.
class VantorAnalyticsManagerService : public LoadableComponent {
public:
    void Execute() override;

    void LevelStart() const;
    void LevelComplete(const CurrentLevelData& info) const;
    void LevelFail(const CurrentLevelData& info) const;
    void LevelQuit(const CurrentLevelData& info) const;

private:
    using Outcome = platform::LevelStatistics::Outcome;
    void Log(Outcome outcome, const platform::TextPairs& mission = {}) const;

    GameSessionData* gameSessionData = nullptr;
};

}    // namespace game
