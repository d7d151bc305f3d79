#include "MicroQuestLadderViews.h"

#include "app/util/WaglyDogUtils.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace game {

void MicroquestRewardCounterView::Init(std::string text, bool claimed) {
    counterText->text = std::move(text);
    button->sprite = claimed ? greenButton : blueButton;
}

void MicroQuestRewardInfoItemView::Init(const MicroQuestRewardInfoItemViewData& data) {
    auto& counter = Copy(*data.CounterPrefab, &Host());
    counter.Init(ToText(data.Counter), data.Claimed);
    if (!data.IsLast) {
        auto& place = counter.Host().Need<Area>();
        Copy(*inBetweenBarPrefab, &Host()).AnchoredPosition(place.AnchoredPosition() + Vector2{place.Size().x, 0});
    }

    inProgressMarker->Active(data.IsInProgress);
    claimedImage->Host().Active(data.Claimed);
    prizeImage->Host().Active(!data.Claimed);
    prizeImage->sprite = data.Prize;
    if (!data.Claimed && !data.ProductReceived.empty())
        quantity->text = WaglyDogUtils::GetQuantityTextForProduct(data.ProductReceived.front(), true);
}

}    // namespace game
