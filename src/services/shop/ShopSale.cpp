#include "ShopSale.h"

#include "app/services/ServiceLocator.h"
#include "app/services/TimeManagerService.h"
#include "services/config/RemoteConfigManager.h"

namespace game::ShopSale {

static constexpr double mostDiscount = 100;

ElementTime Window() {
    auto& remote = Service<RemoteConfigManager>();
    return {.startDate = remote.GetDateValue(RemoteConfigStrings::ShopSalesStartDate),
            .endDate = remote.GetDateValue(RemoteConfigStrings::ShopSalesEndDate)};
}

bool IsRunning() {
    auto window = Window();
    return Discount() > 0 && Discount() < mostDiscount &&
           Service<TimeManagerService>().AreWeOnTimeSpan(window.startDate, window.endDate);
}

double Discount() {
    return Service<RemoteConfigManager>().GetDoubleValue(RemoteConfigStrings::ShopSalesDiscount, 0, mostDiscount);
}

}    // namespace game::ShopSale
