#include "engine/base/Files.h"
#include "engine/base/Strings.h"
#include "platform/local/LocalBackend.h"
#include "services/config/RemoteConfigManager.h"
#include "tests/TemporaryFolder.h"

#include <gmock/gmock.h>

namespace game {

using testing::ElementsAre;
using testing::IsEmpty;
using Keys = RemoteConfigStrings;

struct RemoteConfigTest : testing::Test {
    void Publish(std::string_view values) { WriteFile(The<platform::BackendFiles>().published, values); }

    TemporaryFolder folder;
    Process process{folder.path};
    LogCapture log;
    RemoteConfigManager& config = The<DataAssets>().Load<RemoteConfigManager>("services/remote-config-manager.json");
    std::string heard;    // by the installer
    Connection ended = config.HasEnded.Subscribe([&] { heard += "well "; });
    Connection endedBadly = config.HasEndedBadly.Subscribe([&] { heard += "badly "; });
};

struct PricesRecord {
    std::vector<int> GemsCost;
    static Members Fields(auto list) { return list(Field("GemsCost", &PricesRecord::GemsCost)); }
};

TEST_F(RemoteConfigTest, WithoutANetworkTheBuiltInValuesHold) {
    The<platform::LocalBackend>().network.reachable = false;
    config.Execute();
    process.RunFrames(18, 0.1);
    EXPECT_EQ(heard, "");
    process.RunFrames(20, 0.1);
    EXPECT_EQ(heard, "badly ");
    EXPECT_EQ(config.GetLongValue(Keys::LevelOnlineModeActive), 30);
    EXPECT_EQ(config.GetDoubleValue(Keys::ShopSalesDiscount), 50);
    EXPECT_EQ(config.GetStringValue(Keys::ForcedBlastinessValue), "High");
    EXPECT_EQ(config.GetFloatValue(Keys::LevelEndlessModeActive), -1);
    EXPECT_EQ(config.GetFloatValue(Keys::RoadMapLevelRequired), 20);
    EXPECT_TRUE(config.GetBooleanValue("Status_BombTutorial"));
    EXPECT_FALSE(config.GetBooleanValue(Keys::LevelQuestEventEnabled));
    EXPECT_THAT(config.GetArrayValue<PricesRecord>(Keys::GemCosts).GemsCost, ElementsAre(9, 18, 27));
    EXPECT_THAT(config.GetLevelMovements(), IsEmpty());
    EXPECT_THAT(log.lines, IsEmpty());
}

TEST_F(RemoteConfigTest, PublishedValuesHoldFromTheEndOfTheFetchForTwelveHoursOrUntilMidnight) {
    Publish(R"({"LevelFromWhichOnlineModeIsActive": 12, "LevelMovements": "12:25,40:30", "Factor": "0.5"})");
    config.Execute();
    EXPECT_EQ(heard, "");
    process.RunFrames(10, 0.1);
    EXPECT_EQ(heard, "well ");
    EXPECT_EQ(config.GetLongValue(Keys::LevelOnlineModeActive), 12);
    EXPECT_EQ(config.GetFloatValue("Factor"), 0.5f);
    EXPECT_THAT(config.GetLevelMovements(), ElementsAre(LevelMovements{12, 25}, LevelMovements{40, 30}));

    Publish(R"({"LevelFromWhichOnlineModeIsActive": 14})");
    config.Execute();
    process.RunFrames(10, 0.1);
    EXPECT_EQ(config.GetLongValue(Keys::LevelOnlineModeActive), 12);
    auto today = The<Clock>().LocalNow().Date();
    The<Clock>().LocalNow(today + TimeSpan::FromHours(20));
    config.Init(true);
    process.RunFrames(10, 0.1);
    EXPECT_EQ(config.GetLongValue(Keys::LevelOnlineModeActive), 14);

    Publish(R"({"LevelFromWhichOnlineModeIsActive": 15})");
    The<Clock>().LocalNow(today + TimeSpan::FromHours(24.1));
    process.RunFrames(200, 0.1);
    EXPECT_EQ(config.GetLongValue(Keys::LevelOnlineModeActive), 15) << "without being asked";
}

TEST_F(RemoteConfigTest, ANumberThatCannotBeMeantIsPutRightAndTheLogNamesItsKey) {
    constexpr auto most = std::numeric_limits<int>::max();
    struct {
        const char* published;
        int value;
        bool isLogged;
    } cases[] = {{"", 30, true},  {"soon", 30, true},  {"nan", 30, true},    {"1e999", 30, true},
                 {"0", 0, false}, {"-7.9", -7, false}, {"1e12", most, true}, {"1e30", most, true}};
    for (auto& [published, value, isLogged] : cases) {
        log.lines.clear();
        Publish(R"({"LevelFromWhichOnlineModeIsActive": ")" + std::string(published) + R"("})");
        config.Init(true);
        process.RunFrames(10, 0.1);
        for (int asked = 0; asked < 2; ++asked) EXPECT_EQ(config.GetIntValue(Keys::LevelOnlineModeActive), value);
        EXPECT_EQ(log.lines.size(), isLogged ? 1u : 0u) << published;
        EXPECT_EQ(log.HasPart(Keys::LevelOnlineModeActive), isLogged) << published;
    }
}

TEST_F(RemoteConfigTest, ASwitchThatSaysNothingKeepsItsBuiltInValue) {
    struct {
        const char* published;
        bool isOn, isLogged;
    } cases[] = {
        {"", true, true}, {"flase", true, true}, {"FALSE", false, false}, {"off", false, false}, {"1", true, false}};
    for (auto& [published, isOn, isLogged] : cases) {
        log.lines.clear();
        Publish(R"({"FirstTutorialEnabled": ")" + std::string(published) + R"("})");
        config.Init(true);
        process.RunFrames(10, 0.1);
        EXPECT_EQ(config.GetBooleanValue(Keys::AdoptDogTutorialActive), isOn) << published;
        EXPECT_EQ(log.HasPart(Keys::AdoptDogTutorialActive), isLogged) << published;
    }
}

TEST_F(RemoteConfigTest, WhatIsPublishedByMistakeIsSkippedAndLogged) {
    Publish(
        R"({"LevelMovements": "12:25,40,x:3,1:2:3, 41:31,13:0", "GemCostEachRetry": "{\"GemsCost\":", "Factor": "2x"})");
    config.Execute();
    process.RunFrames(10, 0.1);
    EXPECT_THAT(config.GetLevelMovements(), ElementsAre(LevelMovements{12, 25}, LevelMovements{41, 31}));
    for (auto* entry : {"1:2:3", "13:0"})
        EXPECT_TRUE(log.HasPart(Format("LevelMovements: \"{0}\" is no level with its moves", entry)));
    EXPECT_THAT(config.GetArrayValue<PricesRecord>(Keys::GemCosts).GemsCost, IsEmpty());
    EXPECT_TRUE(log.HasPart("GemCostEachRetry: "));
    EXPECT_EQ(config.GetFloatValue("Factor"), 0);
}

}    // namespace game
