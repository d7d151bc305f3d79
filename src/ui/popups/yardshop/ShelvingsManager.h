#pragma once

#include "data/AssetReferences.h"
#include "data/Engine.h"
#include "data/YardTypes.h"
#include "engine/scene/SceneObject.h"

#include <vector>

namespace game {

struct CategoryRequirementsConfig;
class CategoryShopButton;
struct ProductInfo;
struct ProductsList;
class ShelvingsContent;
class UnlocksAtLevelMessage;

struct CategoryIndex {
    CategoryKey category{};
    Ref<ShelvingsContent> shelvingContent;
    Ref<CategoryShopButton> categoryBtn;    // may be none
};

// The shelves behind one tab of the shop, of which one is shown, and the buttons that choose it.
class ShelvingsManager : public Component {
public:
    void Initialize();    // once: fills the shelves and shows the first

    // For a zone that is still closed, a message at this x of the world says so, and the shelf stays.
    void GoToCategory(CategoryKey category, bool withoutEffect, float xPosition);
    void GoToCategory(CategoryKey category, float xPosition) { GoToCategory(category, false, xPosition); }

    void ShowUnlocksAtLevel(int level, float xPosition);
    void HideUnlocksAtLevel();

    static void SwitchShelvingContent(ShelvingsContent& shelvingContent, bool switchOn, float fadeTime);
    static bool SortByLevelUnlocked(const ProductInfo* p1, const ProductInfo* p2);    // whether p1 comes first

    Event<const ProductInfo&> OnItemTappedHandler;
    Event<int> OnItemShowedHandler;    // with the product's id

    const ProductsList* productsList = nullptr;
    Template itemShelvingPrefab;    // an inactive card
    std::vector<CategoryIndex> categoriesList;
    const CategoryRequirementsConfig* firstDefaultCategory = nullptr;
    Ref<UnlocksAtLevelMessage> unlocksAtLevelMessage;    // may be none
    float timeToFadeOut = 0.25f, timeToFadeIn = 0.1f;

private:
    void Fill(ShelvingsContent& shelf);
    void ShowShelf(CategoryKey category, bool withoutEffect);

    CategoryKey currentCategory = CategoryKey::Empty;
};

}    // namespace game
