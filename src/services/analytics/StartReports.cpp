#include "StartReports.h"

#include "app/services/ServiceLocator.h"
#include "data/BoosterInfo.h"
#include "data/PowerUpInfo.h"
#include "services/analytics/AnalyticsService.h"
#include "services/session/GameConfig.h"

namespace game {

void StartAnalytics() {
    auto& locator = ServiceLocator::Instance();
    if (locator.ExistsService<AnalyticsService>()) return;
    auto& service = The<DataAssets>().Load<AnalyticsService>("services/analytics.json");
    service.Execute();
    locator.RegisterService(&service);
}

void RecordMarker(std::string_view checkId) {
    Service<AnalyticsService>().Analytics().RecordEvent(AnalyticEvents::FirstInitialCheck(std::string(checkId)));
}

void RecordLandmark(std::string_view identifier) {
    Service<AnalyticsService>().Analytics().RecordFTUE(AnalyticEvents::FtueLandmark(std::string(identifier)));
}

}    // namespace game
