#pragma once

#include "data/Engine.h"
#include "data/GridPosition.h"
#include "data/ProductInfo.h"
#include "engine/base/Event.h"

namespace game {

// What tutorials ask of the yard's states.
class TutorialEventDispatcher {
public:
    void OpenWorldMap() { OnOpenAdoptDogList.Raise(); }
    void AddLastDogAdopted() { OnAddLastDogAdopted.Raise(); }
    void ShowProductInfo(const ProductInfo& product, int tier) { OnShowProductInfo.Raise(product, tier); }
    void StartBuyingProduct(const ProductInfo& product, GridPosition cell) {
        OnStartBuyingProduct.Raise(product, cell);
    }
    void PlayLevel() { OnPlayLevel.Raise(); }

    Event<> OnOpenAdoptDogList, OnAddLastDogAdopted, OnPlayLevel;
    Event<const ProductInfo&, int> OnShowProductInfo;
    Event<const ProductInfo&, GridPosition> OnStartBuyingProduct;
};

}    // namespace game
