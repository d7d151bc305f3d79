#pragma once

#include "data/Engine.h"
#include "engine/scene/SceneObject.h"

#include <span>

namespace game {

class GameDataGetterManager;
class ProductReceivedItemView;
struct ProductReceived;

// Shows what a pack holds, with a view for each product.
namespace PackItemUtils {

// Gems go to their own view, if there is one. Without a template the other products get the views with brown text. What
// has no quantity, like a dog, gets no view.
void InitContent(std::span<const ProductReceived> products, SceneObject& contentParent,
                 const GameDataGetterManager& dataGetter, ProductReceivedItemView* gemView = nullptr,
                 const SceneObject* rowTemplate = nullptr);
void CleanProductContent(SceneObject& contentParent);
void SetTextOfProduct(const ProductReceived& product, ProductReceivedItemView& view, bool useMultiplier);

}    // namespace PackItemUtils
}    // namespace game
