#pragma once

#include "data/GridPosition.h"
#include "home/flow/states/BaseHomeState.h"

#include <optional>

namespace game {

class ProductInfoPopup;
class ShopPopup;
struct ProductInfo;

// The shop of the yard. Nothing is paid here: a product that the player can afford is handed on to be placed.
class ShopState : public BaseHomeState {
public:
    void Enter(const Parameters& parameters) override;
    void Exit(FSMState* nextState) override;

    void OnShowProductInfo(const ProductInfo& product, int tier, bool force = false);    // forced, also a locked one
    void AddNewProduct(const ProductInfo& product, std::optional<GridPosition> cell = {});

private:
    bool CanPay() const;    // for the product that was chosen
    void OnShopPopupInitCloseHandler();
    void ExitShopState();

    Ref<ShopPopup> shopPopup;
    Ref<ProductInfoPopup> productInfoPopup;
    Connection purchase;    // listens to `productInfoPopup`

    const ProductInfo* productInfoToAdd = nullptr;    // the product that the player has chosen, while the shop closes
    std::optional<GridPosition> gridPositionToAdd;
};

// Tells a player who can't pay that coins are won in levels.
class NeedMoreCoinsState : public BaseHomeState {
public:
    enum class Params { CameFromAdoption };    // whose popup is still open

    void Enter(const Parameters& parameters) override;

private:
    void OnPlayLevelHandler();
    void OnCloseHandler();

    bool cameFromAdoption = false;
};

}    // namespace game
