#include "ShopStates.h"

#include "app/popups/PopUpManager.h"
#include "app/services/ServiceLocator.h"
#include "data/FindEntry.h"
#include "match3/flow/powerups/PowerUpShopPopup.h"
#include "match3/flow/states/GameFSM.h"
#include "services/economy/Pay.h"
#include "services/economy/ProductReceivedManagerService.h"
#include "services/save/SavegameManagerService.h"
#include "services/session/GameConfig.h"
#include "ui/popups/boostershop/BoosterSale.h"
#include "ui/popups/gemshop/HardCoinsShopPopup.h"

namespace game {

// ---- Boosters

void GameBoosterShopState::Enter(const Parameters& parameters) {
    BaseGameState::Enter(parameters);
    boosterType = parameters.Get(Params::BoosterType, boosterType);
    OfferBooster(boosterType, listening, [this](BoosterSaleEnd end) {
        if (end == BoosterSaleEnd::TooExpensive) ChangeState(&GameFsm().playgroundHardCoinsShopState);
        else ChangeToPreviousState();
    });
}

// ---- Power-ups

const PowerUpPackage* BuyPowerUpShopState::GetPowerUpPackage(PowerUpType type) {
    return FindEntry(GameConfig().powerUpPackageCostList, &PowerUpPackage::powerUpType, type);
}

void BuyPowerUpShopState::Enter(const Parameters& parameters) {
    BaseGameState::Enter(parameters);
    powerUpType = parameters.Get(Params::PowerUp, powerUpType);
    auto* package = GetPowerUpPackage(powerUpType);
    if (!package) return GameFsm().GoToCurrentlyPlayingState();
    auto& popup = PopUpManager::Instance()->PreloadPopUp<PowerUpShopPopup>(PopUpType::PowerUpShop);
    listening += popup.OnBuy.Subscribe(this, &BuyPowerUpShopState::OnBuyHandler);
    listening += popup.OnCancel.Subscribe(&GameFsm(), &GameFSM::GoToCurrentlyPlayingState);
    popup.Initialize(*package, HaveGemsDiscount());
    PopUpManager::Instance()->Show(PopUpType::PowerUpShop, false);
}

void BuyPowerUpShopState::OnBuyHandler(const PowerUpPackage& package) {
    if (!Pay({.hardCoins = package.cost.hardCoins}, "POWERUP_" + package.descriptionName))
        return ChangeState(&GameFsm().playgroundHardCoinsShopState);
    Service<ProductReceivedManagerService>().AddProductReceived(package.productReceived,
                                                                {.itemCollectedSource = ItemCollectedSource::ITEM});
    Progress().Save();
    GameFsm().GoToCurrentlyPlayingState();
}

// ---- Gems

void PlaygroundHardCoinsShopState::Enter(const Parameters& parameters) {
    BaseGameState::Enter(parameters);
    listening += genericHardCoinShop.OnExitHandler.Subscribe([this] { ChangeToPreviousState(); });
    listening += genericHardCoinShop.OnBundleGranted.Subscribe(
        [this](auto&&...) { genericHardCoinShop.HardCoinsShopPopup()->Close([this] { OnCloseBuySuccess(); }); });
    genericHardCoinShop.Enter();
}

void PlaygroundHardCoinsShopState::Exit(FSMState* nextState) {
    genericHardCoinShop.CleanHardCoinShopPopup();
    genericHardCoinShop.CleanDisabledHardCoinShopPopup();
    BaseGameState::Exit(nextState);
}

void PlaygroundHardCoinsShopState::OnCloseBuySuccess() {
    auto& machine = GameFsm();
    if (enterState == &machine.outOfMovesState) machine.outOfMovesState.OnContinueHandler();
    else if (enterState == &machine.noMoreLivesState) machine.noMoreLivesState.OnBuyLives();
    else ChangeToPreviousState();
}

}    // namespace game
