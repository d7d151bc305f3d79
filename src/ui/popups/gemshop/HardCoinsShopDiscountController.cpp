#include "HardCoinsShopDiscountController.h"

#include "app/util/WaglyDogUtils.h"
#include "engine/ui/Label.h"
#include "services/shop/ShopSale.h"
#include "services/time/TimeRepeatManager.h"

namespace game {

void HardCoinsShopDiscountController::ReadSale() {
    elementTime = ShopSale::Window();
    ShowSale(ShopSale::IsRunning());
    if (Host().IsActive()) ShowTimeLeft();
}

void HardCoinsShopDiscountController::ShowTimeLeft() {
    auto remaining = TimeRepeatManager().RemainingTime(elementTime);
    if (remaining > TimeSpan()) timeLeftText->text = WaglyDogUtils::ConvertToTime(remaining.TotalSeconds());
    else {
        ShowSale(false);
        OnSaleEnded.Raise();
    }
}

void HardCoinsShopDiscountController::ShowSale(bool discountActive) {
    title->Active(!discountActive);
    Host().Active(discountActive);
}

}    // namespace game
