#include "PackItemUtils.h"

#include "app/popups/GameDataGetterManager.h"
#include "app/util/WaglyDogUtils.h"
#include "ui/popups/rewards/ProductReceivedItemView.h"

namespace game::PackItemUtils {

void InitContent(std::span<const ProductReceived> products, SceneObject& contentParent,
                 const GameDataGetterManager& dataGetter, ProductReceivedItemView* gemView,
                 const SceneObject* rowTemplate) {
    CleanProductContent(contentParent);
    if (!rowTemplate) rowTemplate = dataGetter.ListProductReceived->GetGenericPrefabWithoutBackground(false, false);
    for (auto& product : products) {
        auto type = product.productReceivedType;
        if (type == ProductReceivedType::Dog || type == ProductReceivedType::ByTile) continue;
        if (type == ProductReceivedType::PremiumCoins && gemView) SetTextOfProduct(product, *gemView, false);
        else if (rowTemplate)
            Copy(rowTemplate->Need<ProductReceivedItemView>(), &contentParent).ShowProduct(product, true);
    }
}

void CleanProductContent(SceneObject& contentParent) {
    for (auto* view : contentParent.FindAllBelow<ProductReceivedItemView>()) view->Host().DestroyNow();
}

void SetTextOfProduct(const ProductReceived& product, ProductReceivedItemView& view, bool useMultiplier) {
    view.SetQuantityText(WaglyDogUtils::GetQuantityTextForProduct(product, useMultiplier));
}

}    // namespace game::PackItemUtils
