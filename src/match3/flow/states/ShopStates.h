#pragma once

#include "data/RewardTypes.h"
#include "match3/flow/states/BaseGameState.h"
#include "ui/popups/gemshop/GenericHardCoinShop.h"

namespace game {

struct PowerUpPackage;

// Sells a package of one booster, and returns to the window that it was chosen in.
class GameBoosterShopState : public BaseGameState {
public:
    enum class Params { BoosterType };

    void Enter(const Parameters& parameters) override;

private:
    BoosterType boosterType = BoosterType::None;    // stays for the return from the gem shop
};

// Sells a package of one power-up, and returns to play.
class BuyPowerUpShopState : public BaseGameState {
public:
    enum class Params { PowerUp };

    void Enter(const Parameters& parameters) override;
    static const PowerUpPackage* GetPowerUpPackage(PowerUpType type);    // or null

private:
    void OnBuyHandler(const PowerUpPackage& package);

    PowerUpType powerUpType = PowerUpType::ColourBall;    // stays for the return from the gem shop
};

// Sells gems to a player who can't pay for something, and then goes on with that purchase.
class PlaygroundHardCoinsShopState : public BaseGameState {
public:
    enum class Params { ShopType };
    enum class ShopType { Extramoves, ExtraLives };

    PlaygroundHardCoinsShopState() { recursiveState = true; }    // the new gems may still be too few
    void Enter(const Parameters& parameters) override;
    void Exit(FSMState* nextState) override;

private:
    void OnCloseBuySuccess();

    GenericHardCoinShop genericHardCoinShop;
};

}    // namespace game
