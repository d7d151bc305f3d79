#include "app/services/ServiceLocator.h"
#include "app/services/Singleton.h"
#include "app/services/TimeManagerService.h"

#include <gtest/gtest.h>

namespace game {

struct Cheese : Object {};

TEST(ServiceLocator, KeepsTheFirstAndNamesWhatIsMissing) {
    Process process;
    LogCapture log;
    auto& locator = ServiceLocator::Instance();
    Cheese first, second;
    EXPECT_FALSE(locator.ExistsService<Cheese>());
    EXPECT_EQ(locator.GetModel<Cheese>(), nullptr);
    EXPECT_TRUE(log.Has(LogLevel::Error, "Model game.Cheese not found"));
    try {
        locator.GetService<Cheese>();
        FAIL();
    } catch (const std::runtime_error& error) { EXPECT_STREQ(error.what(), "Service game.Cheese not found"); }
    locator.RegisterService(&first);
    locator.RegisterService(&second);
    EXPECT_EQ(locator.GetService<Cheese>(), &first);
    locator.UnregisterService<Cheese>();
    locator.RegisterService<Cheese>(nullptr);
    EXPECT_FALSE(locator.ExistsService<Cheese>());
    EXPECT_EQ(locator.GetService<Cheese>(), nullptr);
}

struct Lonely : Singleton<Lonely> {};

TEST(Singletons, AreMadeOnDemandAndNeverAfterQuitting) {
    Process process;
    LogCapture log;
    auto& scenes = The<Scenes>();
    scenes.Register(0, "A", [](Scene&) {});
    scenes.Register(1, "B", [](Scene&) {});
    scenes.Load(0);
    process.RunFrames(3);
    Ref<Lonely> one = Lonely::Instance();
    EXPECT_EQ(one->Host().name, "Lonely");
    EXPECT_EQ(Lonely::Instance(), one.Get());
    scenes.Load(1);
    process.RunFrames(3);
    EXPECT_FALSE(one);
    EXPECT_FALSE(Lonely::IsInstanceValid());
    Lonely::Instance()->OnQuit();
    EXPECT_EQ(Lonely::Instance(), nullptr);
    EXPECT_TRUE(log.HasPart("Won't create again"));
}

TEST(TimeManagerService, KnowsItsWeeks) {
    Process process;
    TimeManagerService time;
    auto& clock = The<Clock>();
    struct Case {
        DateTime now;
        int week;
        bool weekend;
        const char* saturday;
        const char* sunday;
    };
    for (auto& [now, week, weekend, saturday, sunday] :
         {Case{DateTime::Of(2025, 1, 5, 13), 1, true, "01/04/2025 00:00:00", "01/05/2025 23:59:59"},
          Case{DateTime::Of(2025, 1, 6), 2, false, "01/11/2025 00:00:00", "01/12/2025 23:59:59"},
          Case{DateTime::Of(2021, 12, 31, 9), 53, false, "01/01/2022 00:00:00", "01/02/2022 23:59:59"},
          Case{DateTime::Of(2022, 1, 1, 23, 59), 1, true, "01/01/2022 00:00:00", "01/02/2022 23:59:59"}}) {
        clock.LocalNow(now);
        EXPECT_EQ(time.CurrentWeekNumber(), week);
        EXPECT_EQ(time.AreWeOnWeekend(), weekend);
        EXPECT_EQ(time.GetDateTimeString(time.StartOfThisSaturday()), saturday);
        EXPECT_EQ(time.GetDateTimeString(time.EndOfNextSunday()), sunday);
    }
    clock.LocalNow(DateTime::Of(2024, 3, 5, 14, 7, 9));
    EXPECT_FALSE(time.AreWeOnTimeSpan("03/05/2024 14:07:09", "03/06/2024"));
    EXPECT_TRUE(time.AreWeOnTimeSpan("2024-03-05", "03/05/2024 14:07:10"));
    EXPECT_FALSE(time.AreWeOnTimeSpan("", "03/06/2024"));
    EXPECT_THROW(time.ParseString("soon"), std::invalid_argument);
}

}    // namespace game
