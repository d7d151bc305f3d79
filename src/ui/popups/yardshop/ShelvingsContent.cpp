#include "ShelvingsContent.h"

#include "data/ProductInfo.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "ui/popups/yardshop/ZoneButtons.h"

namespace game {

void ShelvingsContent::OnStart() {
    if (auto* view = container->FindAbove<ScrollView>()) view->ShowBeginning();
}

void ShelvingsContentByArea::OnEnable() {
    auto level = HappinessLevelMissingFor(productCategory->categoryKey);
    subShelvingClosed->Active(level.has_value());
    subShelvingOpen->Active(!level);
    if (level) closedText->text = UnlocksAtHappinessLevelText(*level);
}

}    // namespace game
