#pragma once

#include "data/AssetReferences.h"
#include "data/Engine.h"
#include "data/RewardTypes.h"
#include "engine/base/DataAssets.h"

namespace game {

struct ProductWithBackgroundData {
    Template ProductReceivedItemView;
    game::ProductReceivedType ProductReceivedType{};
    static Members Fields(auto list) {
        return list(Field("ProductReceivedItemView", &ProductWithBackgroundData::ProductReceivedItemView),
                    Field("ProductReceivedType", &ProductWithBackgroundData::ProductReceivedType));
    }
};

struct PrefabItemProductReceived {
    std::vector<ProductWithBackgroundData> prefabWithBackground;
    Template prefabWithBlueText;
    Template prefabWitBrownText;
    Template prefabWitBlueTextInfinite;
    static Members Fields(auto list) {
        using P = PrefabItemProductReceived;
        return list(Field("prefabWithBackground", &P::prefabWithBackground),
                    Field("prefabWithBlueText", &P::prefabWithBlueText),
                    Field("prefabWitBrownText", &P::prefabWitBrownText),
                    Field("prefabWitBlueTextInfinite", &P::prefabWitBlueTextInfinite));
    }
};

// The templates that show a reward in popups and trails.
struct PrefabListProductReceived : DataAsset {
    // One serves what is unlimited for some minutes, another one everything else.
    SceneObject* GetGenericPrefabWithBackground(ProductReceivedType type) const;
    SceneObject* GetGenericPrefabWithoutBackground(bool blueText, bool infinite) const;

    std::vector<PrefabItemProductReceived> productReceivedItemList;
    static Members Fields(auto list) {
        return list(Field("productReceivedItemList", &PrefabListProductReceived::productReceivedItemList));
    }
};

}    // namespace game
