#include "GemStates.h"

#include "app/events/GameEvents.h"
#include "app/popups/PopUpManager.h"
#include "app/services/ServiceLocator.h"
#include "data/Bundle.h"
#include "data/FindEntry.h"
#include "home/flow/HomeFSM.h"
#include "liveops/seasonpass/WaglyPassLiveOpService.h"
#include "services/analytics/AnalyticEvents.h"
#include "services/economy/ProductReceivedManagerService.h"
#include "services/save/SavegameManagerService.h"
#include "services/session/GameConfig.h"
#include "services/session/GameSessionData.h"
#include "ui/popups/boostershop/BoosterShopPopup.h"
#include "ui/popups/gemshop/HardCoinsShopPopup.h"

namespace game {

// ---- Boosters

void BoosterShopState::Enter(const Parameters* parameters) {
    BaseHomeState::Enter(parameters);
    if (parameters) boosterType = parameters->Get(Params::BoosterType, boosterType);
    auto* package = FindEntry(GameConfig().boosterPackageList, &BoosterPackage::boosterType, boosterType);
    if (!package) return ChangeToPreviousState();
    auto& popup = PopUpManager::Instance()->PreloadPopUp<BoosterShopPopup>(PopUpType::BoosterShop);
    popup.SetPopup(*package, HaveGemsDiscount(), Service<WaglyPassLiveOpService>().GetBoosterMultiplier());
    listening += popup.OnBuy.Subscribe(this, &BoosterShopState::OnBuyHandler);
    listening += popup.OnCancel.Subscribe([this] { ChangeToPreviousState(); });
    PopUpManager::Instance()->Show(PopUpType::BoosterShop, false);
}

void BoosterShopState::OnBuyHandler(const BoosterPackage& package) {
    if (!Progress().HasEnoughResources(package.cost)) return HomeFsm().BuyPremiumCoins();
    Progress().SubtractCost(package.cost);
    Service<ProductReceivedManagerService>().AddProductReceived(
        package.productReceived, {.itemCollectedSource = ItemCollectedSource::ITEM,
                                  .boosterMultiplier = Service<WaglyPassLiveOpService>().GetBoosterMultiplier()});
    Progress().Save();
    Session().AddBoosterTypeEnabled(package.boosterType);
    Record(AnalyticEvents::SpendGems(package.cost.hardCoins, "BOOSTER_" + std::string(NameOf(package.boosterType))));
    auto& gems = The<UpdatePremiumCoinsEvent>();
    gems.PremiumCoinsValue = Progress().PremiumCoins();
    gems.Fire();
    ChangeToPreviousState();
}

// ---- Gems

void HomeHardCoinsShopState::Enter(const Parameters* parameters) {
    BaseBundleState::Enter(parameters);
    listening += genericHardCoinShop.OnExitHandler.Subscribe([this] { ChangeToBrowsingState(); });
    listening += genericHardCoinShop.OnBundleGranted.Subscribe([this](const Bundle& bundle, auto dog) {
        FSMState* afterwards = &HomeFsm().browsingState;
        if (bundle.isSpecialPackBundle) afterwards = &HomeFsm().initialPacksCheckState;    // its icon may have to go
        ConfirmBundle(*genericHardCoinShop.HardCoinsShopPopup(), bundle, std::move(dog), *afterwards);
    });
    HomeFsm().HideHomeUI(false, false);
    genericHardCoinShop.Enter();
}

void HomeHardCoinsShopState::Exit(FSMState* nextState) {
    BaseBundleState::Exit(nextState);
    HomeFsm().ShowHomeUI(false);
    genericHardCoinShop.CleanHardCoinShopPopup();
    genericHardCoinShop.CleanDisabledHardCoinShopPopup();
}

}    // namespace game
