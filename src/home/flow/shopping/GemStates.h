#pragma once

#include "data/RewardTypes.h"
#include "home/flow/shopping/Shopping.h"
#include "ui/popups/gemshop/GenericHardCoinShop.h"

namespace game {

// Sells a package of one booster for gems, and returns to the popup of the level.
class BoosterShopState : public BaseHomeState {
public:
    enum class Params { BoosterType };

    void Enter(const Parameters& parameters) override;

private:
    BoosterType boosterType = BoosterType::None;
};

// The gem shop. Whatever it was opened for, it leads back to the yard.
class HomeHardCoinsShopState : public BaseBundleState {
public:
    void Enter(const Parameters& parameters) override;
    void Exit(FSMState* nextState) override;

private:
    GenericHardCoinShop genericHardCoinShop;
};

}    // namespace game
