#include "BoosterSale.h"

#include "app/popups/PopUpManager.h"
#include "app/services/ServiceLocator.h"
#include "data/FindEntry.h"
#include "liveops/seasonpass/WaglyPassLiveOpService.h"
#include "services/economy/BoostersService.h"
#include "services/economy/Pay.h"
#include "services/economy/ProductReceivedManagerService.h"
#include "services/save/SavegameManagerService.h"
#include "services/session/GameConfigReaderService.h"
#include "services/shop/ShopSale.h"
#include "ui/popups/boostershop/BoosterShopPopup.h"

namespace game {

static BoosterSaleEnd BuyBooster(const BoosterPackage& package, int multiplier) {
    if (!Pay(package.cost, "BOOSTER_" + std::string(NameOf(package.boosterType)))) return BoosterSaleEnd::TooExpensive;
    Service<ProductReceivedManagerService>().AddProductReceived(
        package.productReceived, {.itemCollectedSource = ItemCollectedSource::ITEM, .boosterMultiplier = multiplier});
    Service<SavegameManagerService>().Save();
    auto& boosters = Service<BoostersService>();
    if (!boosters.IsBoosterSelected(package.boosterType)) boosters.SwapSelectedBooster(package.boosterType);
    return BoosterSaleEnd::Closed;
}

void OfferBooster(BoosterType type, Connections& listening, std::function<void(BoosterSaleEnd)> onEnd) {
    auto& packages = Service<GameConfigReaderService>().GameConfig().boosterPackageList;
    auto* package = FindEntry(packages, &BoosterPackage::boosterType, type);
    if (!package) return onEnd(BoosterSaleEnd::Closed);
    auto& popup = PopUpManager::Instance()->PreloadPopUp<BoosterShopPopup>(PopUpType::BoosterShop);
    int multiplier = Service<WaglyPassLiveOpService>().GetBoosterMultiplier();    // the season may end meanwhile
    popup.SetPopup(*package, ShopSale::IsRunning(), multiplier);
    listening += popup.OnBuy.Subscribe([=](const BoosterPackage& chosen) { onEnd(BuyBooster(chosen, multiplier)); });
    listening += popup.OnCancel.Subscribe([=] { onEnd(BoosterSaleEnd::Closed); });
    PopUpManager::Instance()->Show(PopUpType::BoosterShop, false);
}

}    // namespace game
