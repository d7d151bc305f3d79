#include "Pay.h"

#include "app/events/GameEvents.h"
#include "app/services/ServiceLocator.h"
#include "data/Cost.h"
#include "services/analytics/AnalyticsService.h"
#include "services/save/SavegameManagerService.h"

namespace game {

bool Pay(const Cost& price, const std::string& item) {
    auto& progress = Service<SavegameManagerService>();
    if (!progress.HasEnoughResources(price)) return false;
    progress.SubtractCost(price);
    if (price.hardCoins <= 0) return true;
    Service<AnalyticsService>().Analytics().RecordEvent(AnalyticEvents::SpendGems(price.hardCoins, item));
    auto& gems = The<UpdatePremiumCoinsEvent>();
    gems.PremiumCoinsValue = progress.PremiumCoins();
    gems.Fire();
    return true;
}

}    // namespace game
