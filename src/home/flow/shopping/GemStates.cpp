#include "GemStates.h"

#include "app/popups/PopUpManager.h"
#include "app/services/ServiceLocator.h"
#include "data/Bundle.h"
#include "data/FindEntry.h"
#include "home/flow/HomeFSM.h"
#include "liveops/seasonpass/WaglyPassLiveOpService.h"
#include "services/economy/ProductReceivedManagerService.h"
#include "services/save/SavegameManagerService.h"
#include "services/session/GameConfig.h"
#include "services/session/GameSessionData.h"
#include "ui/popups/boostershop/BoosterShopPopup.h"
#include "ui/popups/gemshop/HardCoinsShopPopup.h"

namespace game {

// ---- Boosters

void BoosterShopState::Enter(const Parameters& parameters) {
    BaseHomeState::Enter(parameters);
    boosterType = parameters.Get(Params::BoosterType, boosterType);
    auto* package = FindEntry(GameConfig().boosterPackageList, &BoosterPackage::boosterType, boosterType);
    if (!package) return ChangeToPreviousState();
    auto& popup = PopUpManager::Instance()->PreloadPopUp<BoosterShopPopup>(PopUpType::BoosterShop);
    multiplier = Service<WaglyPassLiveOpService>().GetBoosterMultiplier();
    popup.SetPopup(*package, HaveGemsDiscount(), multiplier);
    listening += popup.OnBuy.Subscribe(this, &BoosterShopState::OnBuyHandler);
    listening += popup.OnCancel.Subscribe([this] { ChangeToPreviousState(); });
    PopUpManager::Instance()->Show(PopUpType::BoosterShop, false);
}

void BoosterShopState::OnBuyHandler(const BoosterPackage& package) {
    if (!Pay(package.cost, "BOOSTER_" + std::string(NameOf(package.boosterType)))) return HomeFsm().BuyPremiumCoins();
    Service<ProductReceivedManagerService>().AddProductReceived(
        package.productReceived, {.itemCollectedSource = ItemCollectedSource::ITEM, .boosterMultiplier = multiplier});
    Progress().Save();
    Session().AddBoosterTypeEnabled(package.boosterType);
    ChangeToPreviousState();
}

// ---- Gems

void HomeHardCoinsShopState::Enter(const Parameters& parameters) {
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
