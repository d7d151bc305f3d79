#include "engine/base/Strings.h"
#include "engine/ui/Label.h"
#include "services/analytics/QuitGameLevelSaver.h"
#include "services/device/RateAppManagerService.h"
#include "services/rewards/DailyRewardsManagerService.h"
#include "tests/home/flow/PlayedHome.h"
#include "ui/home/counters/UICoinsController.h"
#include "ui/home/hud/HomeUIController.h"

namespace game {
namespace {

using testing::ElementsAre;

struct Arrival : PlayedHome {
    void Collect(PopUpType popup) {    // with a double tap
        UntilOpen(popup);
        Wait(2);
        Picture(std::string(NameOf(popup)));
        Tap("collect");
        Tap("collect");
    }
};

TEST_F(Arrival, TheCameraFliesInOnceInARun) {
    auto camera = [] { return Home().virtualCameraSelector->currentVirtualCameraType; };
    SetOut();
    Wait(0.1);
    EXPECT_TRUE(IsAt<IntroGardenState>());
    EXPECT_EQ(camera(), VirtualCameraType::IntroCamera);
    UntilIdle();
    Picture("home");

    ComeBack();
    for (; !IsAt<BrowsingState>(); Wait(0.1)) EXPECT_EQ(camera(), VirtualCameraType::Default);
    Home().ChangeToNextState();
    EXPECT_TRUE(IsAt<BrowsingState>());
}

TEST_F(Arrival, ALevelInWhichTheGameWasKilledIsReportedOnce) {
    GoHome();
    for (bool isFailed : {true, false}) {
        QuitGameLevelSaver::SaveEvent({.levelName = "L004", .progressLevel = 60}, isFailed);
        for (int arrival = 0; arrival < 2; ++arrival) {
            ComeBack();
            UntilIdle();
        }
    }
    EXPECT_THAT(Reported("level_end", "success"), ElementsAre("0", "-1"));
    EXPECT_THAT(Reported("level_end", "mission_results"), testing::Each(testing::EndsWith("_0"))) << "its progress";
}

TEST_F(Arrival, AllThatIsDueComesInItsTurnAndOnlyOnce) {
    using enum PopUpType;
    Restart(Now() + TimeSpan::FromSeconds(24 * 3600));
    auto& daily = Service<DailyRewardsManagerService>();
    Service<RateAppManagerService>().rateAppMinLevelShow = daily.minLevelDailyReward = 3;
    WholeGame::Device().system.applicationVersion = "0.2.0";
    Progress().Coins() += Session().retrievedCoinsInLastLevel = 45;
    int coins = Progress().Coins() + UpdateGameRewardState::rewardCoins;
    for (auto& prize : daily.GetCurrentDailyInfo()->GetDailyRewardItem().productReceived)
        if (prize.productReceivedType == ProductReceivedType::Coins) coins += prize.quantity;

    SetOut();
    Collect(DailyRewardPopup);
    UntilOpen(RewardClaimedPopup);
    Wait(1);
    Picture("claimed");
    Touch(The<Screen>().Size() / 2);
    UntilAt<ShowRewardsTrailsState>();
    Collect(CloudMessageRewardPopup);
    UntilOpen(RateAppPopup);
    Picture("rating");
    PressBack();
    UntilAt<ShowLevelRewardsTrailsState>();
    UntilIdle();
    EXPECT_EQ(Progress().Coins(), coins);
    EXPECT_EQ(Home().homeUIController->normalCoinsController->numberText->text, ToText(coins));

    ComeBack();
    UntilIdle();
    EXPECT_EQ(Progress().Coins(), coins);
}

TEST_F(Arrival, OnlyAnUpdateOfAPlayedGameIsRewarded) {
    struct Case {
        const char* saved;
        int levelsWon;
        bool isRewarded;
    };
    GoHome();
    WholeGame::Device().system.applicationVersion = "1.10.0";
    for (auto [saved, levelsWon, isRewarded] : {Case{"1.9.2", 3, true},
                                                {"1.10", 3, true},
                                                {"1.9.2", 0, false},
                                                {"1.10.0", 3, false},
                                                {"2.0.0", 3, false},
                                                {"0.0.0", 3, false},
                                                {"", 3, false},
                                                {"beta", 3, false}}) {
        Progress().VersionCheckedForReward() = saved;
        Progress().MaxLevelWon() = levelsWon;
        ComeBack();
        Until([] { return !IsAt<IntroGardenState>(); });
        EXPECT_EQ(IsAt<UpdateGameRewardState>(), isRewarded) << saved;
        EXPECT_EQ(Progress().VersionCheckedForReward(), "1.10.0");
    }
}

TEST_F(Arrival, APushedPresentWaitsForTheYard) {
    The<platform::LocalBackend>().messaging.Deliver({.data = {{"reward", "1"}, {"gameVersion", "0.1.0"}}});
    Wait(1);
    EXPECT_EQ(Popup(), PopUpType::None);
    int gems = Progress().PremiumCoins();
    SetOut();
    Collect(PopUpType::CloudMessageRewardPopup);
    UntilIdle();
    EXPECT_GT(Progress().PremiumCoins(), gems);
}

}    // namespace
}    // namespace game
