/*
 * Tests messages from the cloud that bring a present or announce a newer version, from delivery to
 * the popup and its effect. Receive() delivers a message, the two managers put a popup for it into
 * the shared queue, and the queue shows it through PopUpManager once enabled. The fixture
 * registers simple popups as templates, and it has to register the services and set up
 * PopUpManager before it makes the managers. One test runs in ShippedGame instead, because it
 * closes and reopens the whole game.
 */
#include "app/events/GameEvents.h"
#include "app/popups/GameDataGetterManager.h"
#include "app/popups/PopUpManager.h"
#include "app/tutorials/HomeTutorialManager.h"
#include "data/PopupConfiguration.h"
#include "engine/scene/Templates.h"
#include "services/economy/BoostersService.h"
#include "services/economy/DogsDataManagerService.h"
#include "services/economy/ProductReceivedManagerService.h"
#include "services/messages/CloudMessagePopUpManager.h"
#include "services/messages/CloudMessageRewardManager.h"
#include "services/messages/CloudMessageUpdateGameManager.h"
#include "services/online/FirebaseConnector.h"
#include "tests/services/economy/ShippedGame.h"
#include "tests/services/StartedGame.h"

#include <gmock/gmock.h>

namespace game {

using testing::ElementsAre;

// Stands in for the reward popup: it keeps the items it is given and hands them back when
// collected.
struct Present : BasePopup, ICloudMessageRewardPopUp {
    void SetPopup(std::vector<CloudMessageRewardItem> rewardItems) override { items = std::move(rewardItems); }
    void Collect() {
        Close([this] {
            // Raised only once the popup has closed, and twice on purpose: the receiver has to
            // give the present a single time.
            for (int taps = 0; taps < 2; ++taps) OnCollect.Raise(items);    // an impatient player
        });
    }
    std::vector<CloudMessageRewardItem> items;
};

struct PushMessagesTest : testing::Test {
    PushMessagesTest() {
        The<Templates>().Register("Present", [](SceneObject& root) {
            root.Add<UIManager>();
            root.Add<Present>();
        });
        The<Templates>().Register("Update", [](SceneObject& root) {
            root.Add<UIManager>();
            root.Add<BasePopup>();
        });
        configuration.popups = {{PopUpType::CloudMessageRewardPopup, Template("Present")},
                                {PopUpType::UpdateRequiredPopUp, Template("Update")}};
        // The locator gets the addresses of fixture members, so they have to live as long as the
        // services are used.
        ServiceLocator::Instance().RegisterService(&getter);
        ServiceLocator::Instance().RegisterService(&connector);
        ServiceLocator::Instance().RegisterService(&The<HomeTutorialManager>());
        ServiceLocator::Instance().RegisterService(&The<DogsDataManagerService>());
        game.Start<BoostersService>("boosters");
        game.Start<ProductReceivedManagerService>("product-received-manager");
        manager = &The<Scenes>().Add("Popups").Add<PopUpManager>();
        // Init() comes after this, so the manager knows its templates from the start.
        manager->popupConfiguration = &configuration;
        manager->Init();
        Restart();
        connector.Initialize();
        game.Run(0.5);
        // Drops the reports from the setup, so each test sees only its own.
        game.Reported();
    }

    // As when the application makes its managers anew.
    void Restart() {
        // Both old managers go before the new ones are made. Assigning alone would build the new
        // one while the old one still exists, and for a moment two would listen.
        updates.reset();
        rewards.reset();
        updates = std::make_unique<CloudMessageUpdateGameManager>(queue);
        rewards = std::make_unique<CloudMessageRewardManager>(queue);
    }
    void Receive(platform::Texts data) {
        The<platform::LocalBackend>().messaging.Deliver({"campaign", std::move(data)});
        // Gives the message time to arrive and the popup time to open.
        game.Run(0.5);
    }
    // Looks at the topmost popup only; None means that the stack is empty.
    PopUpType Shown() const {
        return manager->PopUpStack().empty() ? PopUpType::None : manager->PopUpStack().back()->PopUpType;
    }
    void Close() {
        // Needs an open popup, since back() must not be called on an empty stack.
        manager->PopUpStack().back()->Host().Need<BasePopup>().Close();
        game.Run(0.5);
    }
    void Collect() {
        manager->PopUpStack().back()->Host().Need<Present>().Collect();
        game.Run(0.5);
    }

    StartedGame game;
    GameDataGetterManager getter;
    FirebaseConnector connector;
    PopupConfiguration configuration;
    Ref<PopUpManager> manager;
    // Declared before the two managers that are built with it, so it is destroyed after them.
    CloudMessagePopUpManager queue;
    std::unique_ptr<CloudMessageUpdateGameManager> updates;
    std::unique_ptr<CloudMessageRewardManager> rewards;
};

TEST_F(PushMessagesTest, PresentsWaitForTheYardAndAreGivenOnce) {
    // Makes the managers a second time. The replaced ones must not hear the messages too, or there
    // would be more than two presents.
    Restart();
    Receive({{"reward", ""}});
    Receive({{"reward", ""}});
    EXPECT_EQ(Shown(), PopUpType::None);
    EXPECT_THAT(game.Reported(), ElementsAre("start_from_notification", "start_from_notification"));

    queue.SetEnable(true);
    // Enabling again must not open a second popup on top of the first.
    queue.SetEnable(true);
    EXPECT_EQ(manager->PopUpStack().size(), 1u);
    Collect();
    // A present holds 1708 + 3416 = 5124 coins. They are added once, although OnCollect was raised
    // twice.
    EXPECT_EQ(game.progress.Coins(), 100 + 1708 + 3416);
    ASSERT_EQ(Shown(), PopUpType::CloudMessageRewardPopup);

    // The queue is disabled before the popups are cleared, so it can't show the present again
    // while the scene changes. A popup that closes without being collected leaves its present
    // waiting.
    queue.SetEnable(false);
    manager->Clear();
    manager->Reset();
    The<Scenes>().Load("Yard");    // the player leaves without the second one
    game.Run(0.5);
    queue.SetEnable(true);
    ASSERT_EQ(Shown(), PopUpType::CloudMessageRewardPopup);
    Collect();
    EXPECT_EQ(Shown(), PopUpType::None);
    // 5224 + 5124: the second present is given in full after the detour.
    EXPECT_EQ(game.progress.Coins(), 10348);
    EXPECT_EQ(game.progress.PremiumCoins(), 3966);

    // Opened directly and not through the queue, so the reward manager must not react when it is
    // collected.
    auto& popup = manager->Show<Present>(PopUpType::CloudMessageRewardPopup, false);
    popup.Initialize();
    popup.Collect();
    game.Run(0.5);
    EXPECT_EQ(game.progress.Coins(), 10348) << "others give what they show themselves";
}

TEST_F(ShippedGame, APresentOutlastsAKill) {
    WholeGame::SeeHomeTutorials();
    // The game is closed soon after the message, before the present was ever shown, so it can only
    // come back from what was saved.
    The<platform::LocalBackend>().messaging.Deliver({"campaign", {{"reward", ""}}});
    game->Pass(0.1);
    // The first pass finds the present and collects it; the second reopens the game again and must
    // find nothing.
    for (bool isWaiting : {true, false}) {
        Reopen(Now());
        game->Tap("PlayKeyId");
        game->Pass(9);
        ASSERT_EQ(game->Popup() == PopUpType::CloudMessageRewardPopup, isWaiting);
        if (!isWaiting) continue;
        int keptWhileGiven = 0;
        // Reads the saved number of presents at the very moment the coins change. It must still be
        // 1, so that a kill in between can't lose the present.
        auto giving = The<UpdateCoinsEvent>().OnFire.Subscribe(
            [&] { keptWhileGiven = The<Preferences>().GetInt(CloudMessageRewardManager::KEYPREFPRESENTS); });
        game->Tap("CollectRewardKeyId");
        game->Pass(4);
        EXPECT_EQ(Progress().Coins(), 100 + 1708 + 3416);
        EXPECT_EQ(keptWhileGiven, 1) << "it isn't saved yet";
    }
}

TEST_F(PushMessagesTest, ANewerVersionIsAskedForUntilItIsThere) {
    auto& system = The<platform::LocalDevice>().system;
    // Comparing as text would put 1.10.0 before 1.9.3; the parts have to be compared as numbers,
    // 10 against 9.
    system.applicationVersion = "1.9.3";
    queue.SetEnable(true);
    struct {
        std::string announced;
        bool asks;
        std::string logged;
    } cases[] = {
        {"1.10.0", true, ""},
        {"1.9.3", false, "Version on Cloud Message data is the same as the current version (1.9.3)"},
        {"1.9", false, "Version on Cloud Message data (1.9) is older than current version (1.9.3)"},
        {"soon", false, "Version on Cloud Message data (soon) is no version number"},
        {"2", false, "Version on Cloud Message data (2) is no version number"},
    };
    for (auto& [announced, asks, logged] : cases) {
        Receive({{"gameVersion", announced}});
        EXPECT_EQ(Shown() == PopUpType::UpdateRequiredPopUp, asks) << announced;
        EXPECT_TRUE(game.log.HasPart(logged)) << announced;
        if (asks) Close();
    }
    // The announcements that came afterwards were refused and must not overwrite the newer
    // version.
    EXPECT_EQ(The<Preferences>().GetString("keyGameVersion"), "1.10.0");

    // No message arrives here: the new managers work from the saved 1.10.0. They ask again
    // although the popup was closed before, and stop once the installed version is the same or
    // newer.
    for (auto [installed, asks] : {std::pair("1.9.3", true), {"1.10.0", false}, {"1.11.0", false}}) {
        system.applicationVersion = installed;
        Restart();
        game.Run(0.5);
        EXPECT_EQ(Shown() == PopUpType::UpdateRequiredPopUp, asks) << installed;
        if (asks) Close();
    }
}

TEST_F(PushMessagesTest, TheGameMayHaveBeenOpenedByAMessage) {
    auto& system = The<platform::LocalDevice>().system;
    queue.SetEnable(true);
    system.launchIntent = {{"gameVersion", "9.0"}, {"other", "1"}};
    updates->ReadIntent();
    EXPECT_EQ(Shown(), PopUpType::UpdateRequiredPopUp);
    // Reading takes the version out of the intent and leaves the other entries, so the same
    // message can't ask twice.
    EXPECT_EQ(*system.launchIntent, (platform::Texts{{"other", "1"}}));
    // Closed first, so that the last check shows whether one of the failed reads opened a popup.
    Close();

    updates->ReadIntent();
    system.launchIntent = platform::Texts{{"gameVersion", ""}};
    updates->ReadIntent();
    EXPECT_TRUE(game.log.Has(LogLevel::Error, "Intent found but version data is not included on it."));
    system.launchIntent.reset();
    updates->ReadIntent();
    EXPECT_TRUE(game.log.Has(LogLevel::Error, "Not existing Intent"));
    EXPECT_EQ(Shown(), PopUpType::None);
}

}    // namespace game
