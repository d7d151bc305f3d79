#include "CloudMessageRewardPopUp.h"

#include "engine/base/Strings.h"

namespace game {

void CloudMessageRewardPopUp::SetPopup(std::vector<CloudMessageRewardItem> items) {
    rewardItems = std::move(items);
    LogWarning(Format("[CloudRewardPopUp] Entered Init. Reward Size : {0}", rewardItems.size()));
    auto& views = listCloudMessageRewardItemForCollect;
    for (auto& view : std::exchange(views, {}))
        if (view) view->Host().DestroyNow();
    for (auto& item : rewardItems) {
        auto& entry = list.at(views.size());
        auto& view = Copy(*entry.view, entry.container.Get());
        view.Init(item, entry.background);
        views.emplace_back(&view);
    }
    LogWarning("[CloudRewardPopUp] Exited Init");
}

void CloudMessageRewardPopUp::CollectItems() {
    for (auto& view : listCloudMessageRewardItemForCollect) {
        LogWarning(Format("[CloudRewardPopUp] OnPopupReadyHandler - before Collect animation. {0}",
                          listCloudMessageRewardItemForCollect.size()));
        view->Collect();
    }
}

void CloudMessageRewardPopUp::HandOver() {
    Close([this, items = rewardItems] { OnCollect.Raise(items); });
}

}    // namespace game
