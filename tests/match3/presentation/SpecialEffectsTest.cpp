#include "content/board/Effects.h"
#include "match3/board/tiles/BombTile.h"
#include "match3/board/tiles/DestroyTilesByColor.h"
#include "match3/board/tiles/LayeredTileMovableTile.h"
#include "match3/board/tiles/MovableTile.h"
#include "match3/engine/board/ObjectiveDestroyerController.h"
#include "match3/engine/board/ObjectiveDestroyerRules.h"
#include "match3/presentation/effects/EffectsController.h"
#include "match3/presentation/effects/movement/RotatorMovementElementEffect.h"
#include "match3/presentation/views/BH_TileView.h"
#include "tests/match3/play/PlayFixture.h"

namespace game {
namespace {

// The effects of the game on boards whose tiles don't fall.
struct SpecialEffectsTest : BoardFixture {
    SpecialEffectsTest() {
        RegisterEffects();
        ControllerManager::Instance()->controllers = {&game.Add<EffectsController>(), &targets};
        AddTile<BombTile>('1', TileType::SPECIAL_BOMB).destroyEffectPrefab = Template("effects/Bomb");
        AddTile<DestructibleComboTile>('2', TileType::SPECIAL_ROW).destroyEffectPrefab = Template("effects/Row");
        AddTile<DestructibleComboTile>('3', TileType::SPECIAL_COLUMN).destroyEffectPrefab = Template("effects/Column");
        AddTile<BH_RainbowColorTile>('4', TileType::SPECIAL_BOMB_COLOR).destroyEffectPrefab =
            Template("effects/Rainbow");
        AddTile<DestructibleComboTile>('5', TileType::SPECIAL_AIRPLANE).destroyEffectPrefab =
            Template("effects/Airplane");
        AddTile<MovableTile>('b', TileType::SPECIAL_BALLOON).movementEffectPrefab = Template("effects/Balloon");
        AddTile<MovableTile>('o', TileType::ROTATOR).movementEffectPrefab = Template("effects/Rotator");
        AddTile<LayeredTileMovableTile>('t', TileType::MOVABLE_LAYER).canBeMovedByUser = false;
    }

    ObjectiveDestroyerController& targets = game.Add<ObjectiveDestroyerController>();

    DefaultTile& FindTile(std::string_view letters) {
        for (auto* piece : logic->CurrentBoardData->GetAllPieces(false))
            if (piece->Tile() && letters.find(LetterAt(*piece)) != std::string_view::npos) return *piece->Tile();
        throw std::logic_error("there is none");
    }
    char LetterAt(const Match3BoardPiece& piece) {
        std::string text = Text();
        std::erase_if(text, [](char letter) { return letter == ' ' || letter == '/'; });
        auto [row, column] = piece.boardPosition;
        return text.at(static_cast<std::size_t>(row * logic->CurrentBoardData->numColumns + column));
    }
};

TEST_F(SpecialEffectsTest, ClearTheirShapeAndSetOffOthers) {
    targets.AddRule(&The<Scenes>().Add("Rule").Add<RandomObjectiveDestroyerRule>());
    struct Case {
        std::string_view before, after;
    };
    for (auto& [before, after] : {
             Case{"RGBYR / G1YRG / BYRGB / RGBYR / GBYRG", "....R / ....G / ....B / ....R / GBYRG"},
             Case{"RGBY / G2YR / BYRG", "RGBY / .... / BYRG"},
             Case{"RGBYR / GYt2R", "RGBYR / GYt.."},
             Case{"RGBY / G3YR / BYRG", "R.BY / G.YR / B.RG"},
             Case{"RGBY / G2Y3 / BYRG", "RGB. / .... / BYR."},
             Case{"RGR / G5Y / BYR", "R.R / ... / B.R"},
         }) {
        Show(before);
        FindTile("12345").DestroyTile(logic);
        double seconds = RunUntilSettled();
        EXPECT_LT(seconds, 1.5) << before;
        if (before.find('5') == std::string_view::npos) EXPECT_EQ(Text(), after);
        else EXPECT_EQ(std::ranges::count(Text(), '.'), 6) << Text();    // and one more, anywhere
    }
}

TEST_F(SpecialEffectsTest, AColourBombTakesTheColourOfItsPartner) {
    Show("4RG / GRB / RYR");
    Tile(0, 0).RaiseEventSwitchSuccess(&Tile(0, 1));
    RunUntilSettled();
    EXPECT_EQ(Text(), "..G / G.B / .Y.");
}

TEST_F(SpecialEffectsTest, MovableTilesMoveOthers) {
    for (auto& [before, after] : {std::pair{"R / G / B / b", "B / G / R / ."},
                                  {"b / R", ". / R"},
                                  {"R / t / b", "R / t / ."},
                                  {"RGB / YoB / PWR", "YRG / P.B / WRB"},
                                  {"RGB / Yot / PW.", "RGB / Y.t / PW."},
                                  {"R.B / Yot / PWR", "YRB / P.t / WR."},
                                  {"R. / oB", ".R / .B"}}) {
        Show(before);
        dynamic_cast<MovableTile&>(FindTile("bo")).Move(logic, true);
        RunUntilSettled();
        EXPECT_EQ(Text(), after);
    }
}

TEST_F(SpecialEffectsTest, ARotatorLeavesTilesThatAreBecomingASpecial) {
    Show("RG / o.");
    Tile(0, 0).isTileCombining = true;
    dynamic_cast<MovableTile&>(Tile(1, 0)).Move(logic, true);
    RunUntilSettled();
    EXPECT_EQ(Text(), "R. / .G");
}

TEST_F(SpecialEffectsTest, NoNewTileComesInTheMiddleOfATurn) {
    spawnersOnTop = true;
    Show("RGB / Yo.");
    dynamic_cast<MovableTile&>(Tile(1, 1)).Move(logic, true);
    RunUntilSettled();
    EXPECT_EQ(Text(), "YRG / ..B");
}

TEST_F(SpecialEffectsTest, AWideRotatorTurnsEachRingTheOtherWay) {
    auto& rotator = *The<Templates>().Find<RotatorMovementElementEffect>("effects/Rotator");
    rotator.AffectedRatio = 2;
    rotator.ClockWise = false;
    Show("R...G / ..Y.. / ..oB. / ..... / P...W");
    dynamic_cast<MovableTile&>(Tile(2, 2)).Move(logic, true);
    RunUntilSettled();
    EXPECT_EQ(Text(), "...G. / RY.B. / ..... / ....W / .P...");
}

TEST_F(SpecialEffectsTest, ABalloonThatAnotherHasMovedStillRisesWhenItIsTapped) {
    Show("b / R / b");
    dynamic_cast<MovableTile&>(Tile(2, 0)).Move(logic, true);
    RunUntilSettled();
    ASSERT_EQ(Text(), "R / b / .");
    dynamic_cast<MovableTile&>(Tile(1, 0)).Move(logic, true);
    RunUntilSettled();
    EXPECT_EQ(Text(), "R / . / .");
}

TEST_F(SpecialEffectsTest, ABombPushesTheTilesAroundItsBlastAndTheyComeBack) {
    Enliven(
        AddTile<BH_DefaultTile>('R', TileType::NORMAL, TileColorType::Red).Host().AddChild("View").Add<BH_TileView>());
    Show("1RRRR / RRRRR / RRRRR / RRRRR / RRRRR");
    Tile(0, 0).DestroyTile(logic);
    Run(0.27);
    auto pushOf = [&](int row, int column) { return Tile(row, column).view->Host().LocalPosition(); };
    EXPECT_GT(pushOf(0, 3).x, 0.1f);
    EXPECT_LT(pushOf(3, 0).y, -0.1f);
    EXPECT_EQ(pushOf(3, 3), Vector3());    // the wave is round
    EXPECT_EQ(pushOf(0, 4), Vector3());
    RunUntilSettled();
    EXPECT_EQ(pushOf(0, 3), Vector3());
}

TEST_F(SpecialEffectsTest, OfTwoAirplanesOnlyTheFirstTakesTheLastTileOfTheGoal) {
    for (auto color : {TileColorType::Red, TileColorType::Green}) {
        auto& rule = The<Scenes>().Add("Rule").Add<TileObjectiveDestroyerRule>();
        rule.tileColor = color;
        targets.AddRule(&rule);
    }
    Show("5#BBRBGBB#5");
    for (int column : {0, 10}) Tile(0, column).DestroyTile(logic);
    RunUntilSettled();
    EXPECT_EQ(Text(), ".#BB.B.BB#.");
}

}    // namespace
}    // namespace game
