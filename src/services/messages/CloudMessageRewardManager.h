#pragma once

#include "data/ProductReceived.h"
#include "services/messages/CloudMessageListener.h"

namespace game {

class CloudMessagePopUpManager;

struct CloudMessageRewardItem {
    std::vector<ProductReceived> productReceived;
};

// What the popup of the type CloudMessageRewardPopup does for those who open it.
class ICloudMessageRewardPopUp {
public:
    virtual ~ICloudMessageRewardPopUp() = default;
    virtual void SetPopup(std::vector<CloudMessageRewardItem> rewardItems) = 0;    // in place of earlier ones

    Event<const std::vector<CloudMessageRewardItem>&> OnCollect;    // the opener gives them to the player
};

// Gives the player a present when a push message brings one. It waits until it is collected, also for the next start.
class CloudMessageRewardManager : public Object {
public:
    static constexpr const char* REWARDKEY = "reward";                      // in messages; its value doesn't matter
    static constexpr const char* KEYPREFPRESENTS = "keyWaitingPresents";    // preferences

    explicit CloudMessageRewardManager(CloudMessagePopUpManager& popUps);

private:
    void OnMessageReceived(const platform::Message& message);
    void ShowRewardPanel();

    CloudMessageListener listener;
    CloudMessagePopUpManager& CloudPopUpManager;
    Connection messages;
};

}    // namespace game
