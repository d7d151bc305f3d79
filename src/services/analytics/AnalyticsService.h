#pragma once

#include "app/services/LoadableComponent.h"
#include "services/analytics/AnalyticManager.h"

namespace game {

struct BoosterInfoList;
struct PowerUpInfoList;
class GameConfig;

// Owns the analytics. It is there before all other services, so that their start can be reported.
class AnalyticsService : public LoadableComponent {
public:
    void Execute() override;

    IAnalyticListener& Analytics() const { return *analyticManager; }
    IAnalyticSharedVariables& SharedVariables() const { return *analyticManager->SharedVariables; }

    BoosterInfoList* boosterInfoList = nullptr;
    PowerUpInfoList* powerUpInfoList = nullptr;
    GameConfig* gameConfig = nullptr;
    std::unique_ptr<AnalyticManager> analyticManager;    // from Execute on

    static Members Fields(auto list) {
        return Extend<LoadableComponent, &AnalyticsService::boosterInfoList, &AnalyticsService::powerUpInfoList,
                      &AnalyticsService::gameConfig>(list);
    }

private:
    Connections signIns;
};

}    // namespace game
