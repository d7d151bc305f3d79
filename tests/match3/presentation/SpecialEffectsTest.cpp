#include "content/board/Effects.h"
#include "match3/board/tiles/BombTile.h"
#include "match3/board/tiles/DestroyTilesByColor.h"
#include "match3/board/tiles/LayeredTileMovableTile.h"
#include "match3/board/tiles/MovableTile.h"
#include "match3/engine/board/ObjectiveDestroyerController.h"
#include "match3/engine/board/ObjectiveDestroyerRules.h"
#include "match3/presentation/effects/AbstractEffect.h"
#include "match3/presentation/effects/EffectsController.h"
#include "tests/match3/play/PlayFixture.h"

namespace game {
namespace {

// The effects of the game on boards whose tiles don't fall.
struct SpecialEffectsTest : BoardFixture {
    SpecialEffectsTest() {
        RegisterEffects();
        ControllerManager::Instance()->controllers = {&game.Add<EffectsController>()};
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
    struct Case {
        std::string_view before, after;
    };
    for (auto& [before, after] : {
             Case{"RGBY / G1YR / BYRG / RGBY", "...Y / ...R / ...G / RGBY"},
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

TEST_F(SpecialEffectsTest, CombinationsEndAsWell) {
    struct Case {
        std::string_view effect;
        char first, second;
        int ratio, least;    // cells that are cleared
    };
    for (auto& [effect, first, second, ratio, least] :
         {Case{"Bomb", '1', '1', 2, 25}, Case{"Cross", '2', '3', 1, 11}, Case{"Cross", '1', '3', 2, 27},
          Case{"AirplaneDrop", '5', '2', 1, 9}, Case{"AirplaneCombo", '5', '5', 3, 8},
          Case{"RainbowCombo", '4', '3', 1, 12}, Case{"DoubleRainbow", '4', '4', 51, 36}}) {
        std::string board = "RGBYPW / GBYPWR / BYPWRG / YP..GB / PWRGBY / WRGBYP";
        board[board.find('.')] = first;
        board[board.find('.')] = second;
        Show(board);
        TileList tiles{&Tile(3, 2), &Tile(3, 3)};
        auto* made =
            logic->CurrentBoardData->Provider->GetEffect<AbstractEffect>(Template("effects/" + std::string(effect)));
        ASSERT_TRUE(made) << effect;
        made->Init(tiles);
        for (auto& tile : tiles) tile->DestroyTile(logic, true, false);
        made->affectedRatio = ratio;
        bool hasEnded = false;
        made->Execute(&Piece(3, 2), [&] { hasEnded = true; });
        EXPECT_LT(RunUntilSettled(), 4) << effect;
        EXPECT_TRUE(hasEnded) << effect;
        EXPECT_GE(std::ranges::count(Text(), '.'), least) << effect << ": " << Text();
    }
}

TEST_F(SpecialEffectsTest, MovableTilesMoveOthers) {
    for (auto& [before, after] :
         {std::pair{"R / G / B / b", "B / G / R / ."}, {"b / R", ". / R"}, {"RGB / Yot / PWR", "YRG / P.t / WRB"}}) {
        Show(before);
        dynamic_cast<MovableTile&>(FindTile("bo")).Move(logic, true);
        RunUntilSettled();
        EXPECT_EQ(Text(), after);
    }
}

TEST_F(SpecialEffectsTest, ARotatorLeavesTilesThatAreBecomingASpecial) {
    Show("RG / oB");
    Tile(0, 0).isTileCombining = true;
    dynamic_cast<MovableTile&>(Tile(1, 0)).Move(logic, true);
    RunUntilSettled();
    EXPECT_EQ(Text(), "RB / .G");
}

TEST_F(SpecialEffectsTest, OfTwoAirplanesOnlyTheFirstTakesTheLastTileOfTheGoal) {
    auto& targets = game.Add<ObjectiveDestroyerController>();
    ControllerManager::Instance()->controllers.emplace_back(&targets);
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
