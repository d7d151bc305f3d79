#include "ShelvingsContent.h"

#include "data/ProductInfo.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "ui/popups/yardshop/ZoneButtons.h"

namespace game {

// Cards stand in the middle; more than fit begin at the left edge.
void ShelvingsContent::OnStart() {
    UpdateLayout(Host());
    if (auto* view = container->FindAbove<ScrollView>()) view->NormalisedPosition(at::topLeft);
}

void ShelvingsContentByArea::OnEnable() {
    auto level = HappinessLevelMissingFor(productCategory->categoryKey);
    subShelvingClosed->Active(level.has_value());
    subShelvingOpen->Active(!level);
    if (level) closedText->text = UnlocksAtHappinessLevelText(*level);
}

}    // namespace game
