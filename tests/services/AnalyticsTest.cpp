#include "engine/base/Strings.h"
#include "platform/local/LocalBackend.h"
#include "services/analytics/AnalyticsService.h"
#include "services/analytics/QuitGameLevelSaver.h"
#include "services/analytics/VantorAnalyticsManagerService.h"
#include "services/economy/BoostersService.h"
#include "tests/services/SavedGame.h"
#include "tests/TemporaryFolder.h"

#include <gmock/gmock.h>

namespace game {

using namespace AnalyticEvents;
using platform::TextPairs;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

struct AnalyticsTest : testing::Test {
    // The analytics of the present process, as its first scene starts them.
    static AnalyticsService& Start() {
        auto& service = The<DataAssets>().Load<AnalyticsService>("services/analytics.json");
        service.Execute();
        ServiceLocator::Instance().RegisterService(&service);
        return service;
    }
    static std::vector<platform::Journal::Entry> Sent(const std::string& kind = "event") {
        return The<platform::LocalBackend>().journal.Entries(kind);
    }
    static std::string Parameter(const AnalyticGameEvent& event, std::string_view key) {
        auto* value = event.GetAll().Find(key);
        return value ? WriteJson(*value) : "none";
    }

    TemporaryFolder folder;
    LogCapture log;
};

TEST_F(AnalyticsTest, LandmarksAreNumberedAcrossRunsAndTheFirstBeginsTheTutorial) {
    std::string user;
    {
        Process process(folder.path);
        auto& service = Start();
        user = service.SharedVariables().UserID();
        EXPECT_EQ(user.size(), 36u);
        process.RunFrame(3.5);
        for (auto identifier : {"StartLoading", "EndLoading", "StartLoading"})
            service.Analytics().RecordFTUE(FtueLandmark(identifier));

        auto sent = Sent();
        ASSERT_EQ(sent.size(), 3u);
        EXPECT_EQ(sent[0].name, "tutorial_begin");
        EXPECT_EQ(sent[1].name, "ftue_landmark");
        EXPECT_THAT(sent[1].values,
                    ElementsAre(Pair("eventName", "ftue_landmark"), Pair("ftue_identifier", "StartLoading"),
                                Pair("step_number", "1"), Pair("progress_completed", "0_0"),
                                Pair("resource_balance_energy", "5"), Pair("level", "0"),
                                Pair("resource_balance_coin", "100"), Pair("resource_balance_gems", "10"),
                                Pair("resource_balance_booster", "-1_-1_-1"), Pair("resource_balance_pu", "-1_-1_-1"),
                                Pair("seconds", "3")));
    }
    SavedGame game(folder.path);
    auto& service = Start();
    EXPECT_EQ(service.SharedVariables().UserID(), user);
    game.progress.MaxLevelWon() = 7;
    service.Analytics().RecordFTUE(FtueLandmark("EndLoading"));
    service.Analytics().RecordFTUE(FtueLandmark("FirstPressedPlay"));
    game.progress.MaxLevelWon() = 8;
    service.Analytics().RecordFTUE(FtueLandmark("TooLate"));
    auto sent = Sent();
    ASSERT_EQ(sent.size(), 4u);
    EXPECT_THAT(sent.back().values.at(2), Pair("step_number", "3"));
    EXPECT_EQ(The<Preferences>().GetString("FTUE_PPref_Key"),
              R"({"FtueRegistries":[{"FtueStep":1,"UiName":"StartLoading"},{"FtueStep":2,"UiName":"EndLoading"},)"
              R"({"FtueStep":3,"UiName":"FirstPressedPlay"}]})");

    game.progress.MaxLevelWon() = 0;
    for (int step = 4; step < 60; ++step) service.Analytics().RecordFTUE(FtueLandmark(std::to_string(step)));
    EXPECT_THAT(Sent().back().values.at(2), Pair("step_number", "43"));
}

TEST_F(AnalyticsTest, UnreadableLandmarksAreForgotten) {
    for (auto kept : {"{}", "", "[1", R"({"FtueRegistries":7})"}) {
        Process process;
        The<Preferences>().SetString("FTUE_PPref_Key", kept);
        Start().Analytics().RecordFTUE(FtueLandmark("StartLoading"));
        EXPECT_EQ(Sent().size(), 2u) << kept;
    }
}

TEST_F(AnalyticsTest, EveryEventTellsHowThePlayerStands) {
    SavedGame game(folder.path);
    auto& progress = game.progress;
    auto& analytics = Start().Analytics();
    progress.MaxLevelWon() = 10;    // boosters unlock at 7, 10 and 14, power-ups at 9, 12 and 16
    progress.HappinessLevel() = 3;
    progress.Coins() = 123;
    progress.PremiumCoins() = 45;
    progress.Lives() = 2;
    progress.SetPowerUpCharges(static_cast<int>(PowerUpType::ColourBall), 4);
    progress.SetPowerUpCharges(static_cast<int>(PowerUpType::RainbowBall), 9);
    BoostersService boosters;
    boosters.Execute();
    boosters.SetBoosterCharges(BoosterType::Mixed, 6);
    boosters.SetBoosterCharges(BoosterType::Rainbow, 9);

    auto balances = [&] {
        analytics.RecordEvent(TutorialComplete());
        std::string all;
        auto sent = Sent().back();
        for (auto& [key, value] : sent.values) all += value + " ";
        return all;
    };
    EXPECT_EQ(balances(), "tutorial_complete 10_2 2 10 123 45 0_6_-1 4_-1_-1 0 ");
    EXPECT_EQ(Sent("user property").back(),
              (platform::Journal::Entry{"user property", "max_level", {{"value", "10"}}}));
    progress.InfiniteLivesEndDate() = The<Clock>().LocalNow() + TimeSpan::FromSeconds(1);
    EXPECT_EQ(balances(), "tutorial_complete 10_2 -1 10 123 45 0_6_-1 4_-1_-1 0 ");

    analytics.RecordEvent(SpendGems(9, "ENERGY"), false);
    EXPECT_THAT(Sent().back().values,
                ElementsAre(Pair("eventName", "spend_virtual_currency"), Pair("virtual_currency_name", "GEM"),
                            Pair("value", "9"), Pair("item_name", "ENERGY")));
}

TEST_F(AnalyticsTest, ALevelsEndTellsWhatCameOfIt) {
    Process process;
    CurrentLevelData level{.continues = 2,
                           .missionId = "3_99",
                           .levelName = "campaign_3",
                           .totalTriggersCreated = 7,
                           .quantityBuyLives = 5,
                           .userMoves = 37,
                           .progressLevel = 62.5f,
                           .userMaxMoves = 30,
                           .totalReshuffles = 1,
                           .powerUpCrossedRocket = 3,
                           .boosterDoubleFrisby = 1};
    LevelAbandoned abandoned(level, true);
    EXPECT_EQ(WriteJson(abandoned.GetAll()),
              R"({"eventName":"level_end","mission_id":"3_99","level_name":"campaign_3","endless_mode":0,"success":-1,)"
              R"("mission_initials":30,"mission_results":"3_7_1_62","mission_help":"1_0_0_0_3_0_2"})");
    level.progressLevel = 63.5f;
    level.isEndlessMode = true;
    EXPECT_EQ(Parameter(LevelCompleted(level), "mission_results"), R"("3_7_1_64")");
    EXPECT_EQ(Parameter(LevelCompleted(level), "success"), "1");
    EXPECT_EQ(Parameter(LevelStart(level), "endless_mode"), "1");
    level.progressLevel = 165;
    level.userMaxMoves = 0;    // it is played against the clock
    EXPECT_EQ(Parameter(LevelCompleted(level), "mission_results"), R"("0_7_1_100")");
}

TEST_F(AnalyticsTest, InitialChecksAreNumberedInEachRun) {
    for (int run = 0; run < 2; ++run) {
        Process process;
        EXPECT_EQ(Parameter(FirstInitialCheck("Installer_Init"), "check_id_num"), "0");
        EXPECT_EQ(Parameter(FirstInitialCheck("Installer_End"), "check_id_num"), "1");
    }
    EXPECT_THROW(UserAction("loading").AddParameter("action_id", "again"), std::invalid_argument);
}

TEST_F(AnalyticsTest, AnInterruptedLevelIsFoundByTheNextRun) {
    {
        Process process(folder.path);
        EXPECT_FALSE(QuitGameLevelSaver::TryReadEvent());
        CurrentLevelData level{.missionId = "3_99", .progressLevel = 12.5f, .boosterMulticolor = 1};
        QuitGameLevelSaver::SaveEvent(level, false);
        QuitGameLevelSaver::SaveEvent(level, true);
    }
    Process process(folder.path);
    auto found = QuitGameLevelSaver::TryReadEvent();
    ASSERT_TRUE(found);
    EXPECT_TRUE(found->isFailed);
    EXPECT_EQ(found->info.missionId, "3_99");
    EXPECT_EQ(found->info.progressLevel, 12.5f);
    EXPECT_EQ(found->info.boosterMulticolor, 1);
    QuitGameLevelSaver::Clear();
    EXPECT_FALSE(QuitGameLevelSaver::TryReadEvent());
}

TEST_F(AnalyticsTest, LevelStatisticsAreKeptWhereTheDeviceAllowsIt) {
    SavedGame game(folder.path);
    auto& statistics = The<DataAssets>().Load<VantorAnalyticsManagerService>("services/vantor-analytics-manager.json");
    statistics.Execute();
    game.session.CurrentLevel = 12;
    statistics.LevelStart();
    statistics.LevelFail({.continues = 1, .totalTiles = 80, .maxCombo = 5});
    The<platform::LocalBackend>().journal.levelStatisticsEnabled = false;
    statistics.LevelQuit({});

    auto kept = Sent("level statistics");
    ASSERT_EQ(kept.size(), 2u);
    EXPECT_THAT(kept[0].values, ElementsAre(Pair("level_name", "Level_12")));
    std::string mission;
    for (auto& [key, value] : kept[1].values) mission += key + "=" + value + " ";
    EXPECT_THAT(mission, testing::EndsWith("continues=1 maxCombo=5 totalBoostersCombo=0 totalBoostersInitial=0 "
                                           "totalDoubleBoostersComboUsed=0 totalPUUsed=0 totalReshuffles=0 "
                                           "totalSingleBoostersComboUsed=0 totalTiles=80 "));
}

}    // namespace game
