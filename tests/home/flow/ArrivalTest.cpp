#include "tests/home/flow/PlayedHome.h"

namespace game {
namespace {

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

}    // namespace
}    // namespace game
