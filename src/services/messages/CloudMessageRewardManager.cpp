#include "CloudMessageRewardManager.h"

#include "app/popups/BasePopup.h"
#include "app/services/ServiceLocator.h"
#include "engine/base/Preferences.h"
#include "engine/base/Strings.h"
#include "platform/Device.h"
#include "services/economy/ProductReceivedManagerService.h"
#include "services/messages/CloudMessagePopUpManager.h"
#include "services/save/SavegameManagerService.h"

namespace game {

using RewardItems = std::vector<CloudMessageRewardItem>;

static CloudMessageRewardItem CoinsAndGems(int coins, int gems) {
    return {{{.productReceivedType = ProductReceivedType::Coins, .quantity = coins},
             {.productReceivedType = ProductReceivedType::PremiumCoins, .quantity = gems}}};
}

static void Give(const RewardItems& items) {
    for (auto& item : items)
        Service<ProductReceivedManagerService>().AddProductReceivedList(
            item.productReceived, {.itemCollectedSource = ItemCollectedSource::PUSH_MESSAGE});
    Service<SavegameManagerService>().Save();
}

// The presents that wait for the player in this run of the game. The preferences count them for the next run.
struct QueuedPresents {
    int count = 0;
};
static void RememberPresents() {
    The<Preferences>().SetInt(CloudMessageRewardManager::KEYPREFPRESENTS, The<QueuedPresents>().count);
}

CloudMessageRewardManager::CloudMessageRewardManager(CloudMessagePopUpManager& popUps) : CloudPopUpManager(popUps) {
    messages = listener.MessageReceived.Subscribe(this, &CloudMessageRewardManager::OnMessageReceived);
    constexpr int mostCredible = 100;
    int waiting = std::min(The<Preferences>().GetInt(KEYPREFPRESENTS), mostCredible);
    while (The<QueuedPresents>().count < waiting) ShowRewardPanel();
}

void CloudMessageRewardManager::OnMessageReceived(const platform::Message& message) {
    if (!message.data.contains(REWARDKEY))
        return LogError(Format("Expected '{0}' parameter for reward on cloud message", REWARDKEY));
    ShowRewardPanel();
    RememberPresents();
    if (auto* intent = The<platform::Device>().system.LaunchIntent()) intent->erase(REWARDKEY);
}

// One message gives one present, however often its popup is shown or reports it.
void CloudMessageRewardManager::ShowRewardPanel() {
    ++The<QueuedPresents>().count;
    auto giveOnce = [isGiven = std::make_shared<bool>()](const RewardItems& items) {
        if (std::exchange(*isGiven, true)) return;
        Give(items);    // first, so that a kill in between can't lose it
        --The<QueuedPresents>().count;
        RememberPresents();
    };
    CloudPopUpManager.AddShowRequestGamePanel(PopUpType::CloudMessageRewardPopup, [giveOnce](BasePopup& popup) {
        auto& rewards = popup.Host().Need<ICloudMessageRewardPopUp>();
        rewards.SetPopup({CoinsAndGems(1708, 666), CoinsAndGems(3416, 1312)});
        return rewards.OnCollect.Subscribe(giveOnce);
    });
}

}    // namespace game
