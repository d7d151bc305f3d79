#include "ProductReceivedViewManager.h"

#include "app/popups/GameDataGetterManager.h"
#include "app/services/ServiceLocator.h"

namespace game {

void ProductReceivedViewManager::Initialize(const std::vector<ProductReceived>& products, bool showDefaultAnim,
                                            bool claimed) {
    if (!PrefabList) PrefabList = Service<GameDataGetterManager>().ListProductReceived;
    DestroyChildren();
    for (auto& product : products)
        if (auto* view = TemplateFor(product.productReceivedType))
            InstantiateProduct(showDefaultAnim, claimed, *view, product, HasMultiplier());
}

ProductReceivedItemView& ProductReceivedViewManager::InstantiateProduct(bool showDefaultAnim, bool claimed,
                                                                        const SceneObject& view,
                                                                        const ProductReceived& product,
                                                                        bool multiplierStatus) {
    auto& made = Copy(view, container.Get()).Need<ProductReceivedItemView>();
    made.ShowDefaultAnim = showDefaultAnim;
    made.Claimed = claimed;
    made.OverrideScale = overrideScale;
    made.ApplyScale();
    made.ShowProduct(product, multiplierStatus);
    made.Refresh();
    productReceivedInstanceList.emplace_back(&made);
    return made;
}

void ProductReceivedViewManager::DestroyChildren() {
    while (!container->Children().empty()) container->Children().back()->DestroyNow();
    productReceivedInstanceList.clear();
}

void ProductReceivedViewManager::ShowClaimPrizeAnim() {
    for (auto* view : container->FindAllBelow<ProductReceivedItemView>()) {
        view->Claimed = true;
        view->Refresh();
    }
}

void ProductReceivedViewManager::ShowQuantityText() {
    for (auto& view : productReceivedInstanceList)
        if (view) view->ShowQuantityText();
}

void ProductReceivedViewManager::HideQuantityText() {
    for (auto& view : productReceivedInstanceList)
        if (view) view->HideQuantityText();
}

// ---- Its kinds

SceneObject* GenericProductWithBackgroundReceivedViewManager::TemplateFor(ProductReceivedType type) const {
    return PrefabList->GetGenericPrefabWithBackground(type);
}

SceneObject*
GenericProductWithoutBackgroundAndChangingColourReceivedViewManager::TemplateFor(ProductReceivedType type) const {
    return PrefabList->GetGenericPrefabWithoutBackground(UseBlue, type == ProductReceivedType::InfiniteMinuteLife);
}

}    // namespace game
