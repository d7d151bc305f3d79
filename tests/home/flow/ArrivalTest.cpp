#include "services/analytics/QuitGameLevelSaver.h"
#include "tests/home/flow/PlayedHome.h"

namespace game {
namespace {

using testing::ElementsAre;

struct Arrival : PlayedHome {};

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

}    // namespace
}    // namespace game
