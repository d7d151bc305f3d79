#include "match3/presentation/effects/AbstractEffect.h"
#include "match3/presentation/fx/BH_TileWinConditionFX.h"
#include "match3/presentation/travellers/TargetTravellerElementEffect.h"
#include "tests/match3/states/PlayedScene.h"

namespace game {
namespace {

struct SceneEndTest : PlayedScene {
    template<class T> static bool Exists() { return The<Scenes>().FindFirst<T>(Include::All); }
};

TEST_F(SceneEndTest, WhatIsInTheAirGoesWithItsSceneAndLeavesTheNextLevelFree) {
    auto rows = DrawnLevel::Calm(5);
    rows[2] = "*oaYR";
    DrawnLevel level;
    level.AddRows(rows);
    level.RefillFromTop();
    Begin(6, level.Text());
    Drag(2, 1, TileMoveDirection::Right);
    Until([] {
        return The<Scenes>().FindAll<TargetTravellerElementEffect>().size() > 1 && Exists<BH_TileWinConditionFX>();
    });

    Ref before = &Machine();
    The<Scenes>().Load("Playground");
    Until([&] { return !before; }, 0.3);
    EXPECT_FALSE(Exists<AbstractEffect>() || Exists<TargetTravellerElementEffect>() || Exists<BH_TileWinConditionFX>());
    UntilIn<CurrentlyPlayingState>();
    Settle();
    EXPECT_EQ(Logic().End().Holds(), 0);
}

}    // namespace
}    // namespace game
