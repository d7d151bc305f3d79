#include "engine/ui/Image.h"
#include "match3/board/play/AbstractTileInput.h"
#include "match3/engine/board/BoardShuffleController.h"
#include "match3/flow/briefing/AbstractWinConditionHUD.h"
#include "match3/flow/goals/AbstractWinCondition.h"
#include "match3/flow/goals/TimeLoseCondition.h"
#include "tests/match3/tools/ToolsScene.h"

namespace game {

// The shipped levels whose boards, goals or limits are out of the ordinary.
struct OddBoards : ToolsScene {
    OddBoards() { Reopen(Now(), R"({"LevelEndlessModeActive": 1000})"); }
    void TearDown() override { PlayedScene::TearDown(); }    // no error is excused

    static bool Says(std::string_view text) {
        return std::ranges::count(The<Scenes>().FindAll<Label>(), text, &Label::text) > 0;
    }
};

// Portals, lamps, more rows than are shown, mud, two boards.
TEST_F(OddBoards, BoostersAndPresentsLandInSightAndPowerUpsLeaveTheBoardPlayable) {
    for (int number : {27, 31, 34, 36, 38, 58}) {
        SCOPED_TRACE(number);
        Streak().forceActivation = true;
        Streak().OverrideNumberStreak(5);
        Streak().StoreCurrentStreakPrizes();
        Session().SelectedBoostersList = {BoosterType::Mixed, BoosterType::Disc, BoosterType::Rainbow};
        Give(1);
        Begin(number);
        EXPECT_GE(std::ssize(BoardShuffleController::UsableSpecials()), 9);

        int moves = Left();
        for (auto type : {PowerUpType::ColourBall, PowerUpType::CrossedRocket}) {
            Use(type, Logic().CurrentBoardData->numRows - 3, type == PowerUpType::ColourBall ? 3 : 5);
            Wait(1);
            EXPECT_EQ(Charges(type), 0);
        }
        Until(IsBoardSettled);
        EXPECT_EQ(Left(), moves);
        EXPECT_TRUE(BoardShuffleController::CanPlayGoOn());
    }
}

TEST_F(OddBoards, TheNextBoardIsAnnouncedBeforeItCanBePlayed) {
    Begin(38);
    Logic().CurrentWinCondition()->RaiseOnWinChecked();
    Until([] { return Says("Board 2 of 2"); }, 2);
    Wait(1);
    EXPECT_FALSE(AbstractTileInput::Instance()->IsWorking());
    PressBack();
    EXPECT_TRUE(IsIn<CurrentlyPlayingState>());
    Until([] { return !Says("Board 2 of 2"); }, 2);
    int moves = Left();
    Move();
    EXPECT_EQ(Left(), moves - 1);
}

TEST_F(OddBoards, TheGoalOfBuriedBonesHasItsOwnPicture) {
    for (auto& listed : The<DataAssets>().Load<LevelGameList>("catalogue/levels.json").levels) {
        auto file = ReadAsset("levels/" + listed.levelName + ".json").value();
        EXPECT_EQ(file.contains("Treasure_"), file.contains(R"("n": "Buried")")) << listed.levelName;
    }
    Begin(28);
    Picture("buried");
    EXPECT_EQ(The<Scenes>().FindFirst<AbstractWinConditionHUD>()->icon->sprite,
              The<Sprites>().Load("level/goal-buried"));
}

TEST_F(OddBoards, ThePartyComesToAnEndWhereTilesFallThroughHoles) {
    for (int level : {48, 49, 59}) {
        Begin(level);
        Logic().CurrentWinCondition()->RaiseOnWinChecked();
        Until([] { return Popup() == PopUpType::LevelComplete; }, 35);
    }
}

TEST_F(OddBoards, AReshuffleTakesNoTime) {
    Begin(41);
    auto& limit = dynamic_cast<TimeLoseCondition&>(*Logic().CurrentLoseCondition());
    float left = limit.TimeLeft;
    auto& shuffle = *FindController<BoardShuffleController>();
    shuffle.ForceReshuffle({});
    Until([&] { return shuffle.IsBoardReshuffling; });
    Until([&] { return !shuffle.IsBoardReshuffling; });
    EXPECT_NEAR(limit.TimeLeft, left, 0.2f);
}

TEST_F(OddBoards, TimeAndRescueMovesCanBeBought) {
    for (auto [number, title, bought] : {std::tuple{41, "Out of Time", 15}, {42, "Out of Moves", 5}}) {
        Progress().PremiumCoins() = 100;
        Begin(number);
        Logic().CurrentLoseCondition()->UpdateCondition(1);
        Move();
        UntilOpen(PopUpType::OutOfMoves);
        EXPECT_TRUE(Says(title));
        Tap("continue");
        UntilIn<CurrentlyPlayingState>();
        EXPECT_NEAR(Left(), bought, 1);
    }
}

}    // namespace game
