#include "data/PrefabListProductReceived.h"

namespace game {

SceneObject* PrefabListProductReceived::GetGenericPrefabWithBackground(ProductReceivedType type) const {
    using enum ProductReceivedType;
    bool infinite = type == InfiniteMinuteLife || type == InfiniteMinuteBooster;
    for (auto& item : productReceivedItemList)
        for (auto& icon : item.prefabWithBackground)
            if ((icon.ProductReceivedType == InfiniteMinuteLife) == infinite) return icon.ProductReceivedItemView;
    return nullptr;
}

SceneObject* PrefabListProductReceived::GetGenericPrefabWithoutBackground(bool blueText, bool infinite) const {
    if (productReceivedItemList.empty()) return nullptr;
    auto& item = productReceivedItemList.front();
    if (!blueText) return item.prefabWitBrownText;
    return infinite ? item.prefabWitBlueTextInfinite : item.prefabWithBlueText;
}

}    // namespace game
