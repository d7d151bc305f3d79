#pragma once

#include "services/analytics/AnalyticRecorders.h"

namespace game {

struct BoosterInfoList;
struct PowerUpInfoList;
class GameConfig;
class SavegameManagerService;

// Adds to an event how the player stands: progress, currencies, boosters, power-ups and time played.
class GenericParameterAdderHelper : public IParameterAdderHelper {
public:
    GenericParameterAdderHelper(const PowerUpInfoList& powerUps, const BoosterInfoList& boosters,
                                const GameConfig& gameConfig)
        : powerUps(powerUps),
          boosters(boosters),
          gameConfig(gameConfig) {}

    void AddParametersToEvent(AnalyticGameEvent& event) override;

private:
    std::string BoosterBalance(const SavegameManagerService& progress) const;
    std::string PowerUpBalance(const SavegameManagerService& progress) const;

    const PowerUpInfoList& powerUps;
    const BoosterInfoList& boosters;
    const GameConfig& gameConfig;
};

}    // namespace game
