#pragma once

#include "services/messages/CloudMessageRewardManager.h"
#include "ui/popups/daily/CollectPopup.h"

namespace game {

class CloudRewardItemView : public CollectItemView {
public:
    void Init(const CloudMessageRewardItem& item, const Sprite* background) { Show(item.productReceived, background); }
};

// The presents of a push message, or that for updating the game. It closes itself, and then raises OnCollect.
class CloudMessageRewardPopUp : public CollectPopup, public ICloudMessageRewardPopUp {
public:
    void SetPopup(std::vector<CloudMessageRewardItem> items) override;
    void CollectItems() override;

    std::vector<Entry<CloudRewardItemView>> list;    // one for each present

    void OnEnable() override { StartAutoCollect(); }

private:
    void HandOver() override;

    std::vector<CloudMessageRewardItem> rewardItems;
    std::vector<Ref<CloudRewardItemView>> listCloudMessageRewardItemForCollect;
};

}    // namespace game
