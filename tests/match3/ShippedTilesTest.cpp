#include "engine/drawing/SpriteRenderer.h"
#include "level/AssetPath.h"
#include "match3/board/expansion/BH_TileExpansionController.h"
#include "match3/board/play/BH_MoveDefinition.h"
#include "match3/board/play/Move.h"
#include "match3/board/setup/TileImageSet.h"
#include "match3/board/tiles/BH_LayeredTile.h"
#include "match3/board/tiles/MovableTile.h"
#include "match3/engine/board/ObjectiveDestroyerController.h"
#include "match3/engine/matches/StabilityChecker.h"
#include "match3/engine/spawn/AdaptiveDifficultyBoardData.h"
#include "match3/flow/goals/AbstractLoseCondition.h"
#include "match3/presentation/board/BH_LayeredBoardPieceView.h"
#include "match3/presentation/views/BH_ChainLayeredTileView.h"
#include "tests/match3/DrawnLevel.h"
#include "tests/match3/PlayedLevel.h"

namespace game {
namespace {

// Where the rules of the game's own tiles and cells meet.
struct ShippedTilesTest : testing::Test {
    void Start() {
        played.reset();
        played.emplace(drawn.Text(), 1, 1);
        Settle();
    }
    void Settle() { EXPECT_TRUE(played->RunUntilSettled()); }
    void Play(std::string_view board) {
        drawn = {};
        drawn.Add(board);
        Start();
    }

    Match3BoardPiece& Piece(int row, int column) { return *played->Board()[row, column]; }
    DefaultTile& Tile(int row, int column) { return *Ref(Piece(row, column).Tile()); }
    int MovesLeft() { return played->logic.CurrentLoseCondition()->GetLoseCondLeft(); }

    std::string Text() {
        std::string text;
        for (auto* piece : played->Board().GetAllPieces(false)) {
            if (piece->boardPosition.Col == 0 && piece->boardPosition.Row > 0) text += " / ";
            text += DrawnLevel::LetterOf(piece->Tile());
        }
        return text;
    }

    void TearDown() override {
        for (auto& line : played->log.lines)
            if (line.level == LogLevel::Error) ADD_FAILURE() << "logged: " << line.text;
    }

    DrawnLevel drawn;
    std::optional<PlayedLevel> played;
};

TEST_F(ShippedTilesTest, ARotatorLeavesDroppersWhereTheyAre) {
    Play("RGB / Y@d / GBY");
    played->Tap(Tile(1, 1));
    Settle();
    EXPECT_EQ(Tile(1, 2).TileType, TileType::DROPPER) << Text();
    EXPECT_EQ(Tile(0, 2).color, TileColorType::Blue) << Text();    // it waits behind the dropper
}

TEST_F(ShippedTilesTest, ABalloonRisesToTheHighestTileThatFalls) {
    for (std::string fixed : {"s", "i", "c"}) {
        Play(fixed + " / R / G / ^");
        played->Tap(Tile(3, 0));
        Settle();
        EXPECT_EQ(Text(), fixed + " / . / G / R");
    }
}

TEST_F(ShippedTilesTest, ATreasureIsLaidBareWhicheverCellIsClearedFirst) {
    auto goal = std::make_unique<AbstractWinConditionSO>();
    goal->id = "BH_RemoveBorderLayerWinCondition";
    goal->extraParams = Dictionary{{{"MinBorderLayer", std::int64_t{2}}}};
    drawn.Add("RG").winCond = std::move(goal);
    drawn.Bury(0, 0, "Treasure_1x2");
    drawn.Bury(0, 1, "Buried");
    for (int first : {0, 1}) {
        Start();
        for (int column : {first, 1 - first}) {
            Tile(0, column).DestroyTile(&played->logic);
            Settle();
        }
        EXPECT_EQ(played->logic.Phase(), EndPhase::Won) << first;
        EXPECT_FALSE(dynamic_cast<BH_LayeredBoardPieceView&>(*Piece(0, 0).view).cover->sprite) << first;
    }
}

TEST_F(ShippedTilesTest, TheDifficultySeesWhatLiesOnATreasure) {
    drawn.Add("d* / RG");
    drawn.Bury(0, 0, "Treasure_1x2");
    drawn.Bury(0, 1, "Buried");
    Start();
    AdaptiveDifficultyBoardData seen(played->Board());
    seen.Update();
    EXPECT_EQ(seen.NumDroppersOnBoard(), 1);
    EXPECT_EQ(seen.NumTriggers(), 1);
}

TEST_F(ShippedTilesTest, ALevelSetsHowItsGroundSpreads) {
    auto& spreading = *drawn.Add("RG").controllers.emplace_back(std::make_unique<BoardControllerSO>());
    spreading.id = "BH_TileExpansionController";
    spreading.extraParams = Dictionary{{{"timeToExpand", 0.25},
                                        {"randomBoardpieceExpand", true},
                                        {"turnsToExpand", std::int64_t{0}},
                                        {"expandAtStart", true}}};
    Start();
    auto& controller = *played->Board().Host().FindBelow<BH_TileExpansionController>();
    EXPECT_EQ(controller.timeToExpand, 0.25f);
    EXPECT_TRUE(controller.randomBoardpieceExpand && controller.expandAtStart);
    EXPECT_EQ(controller.turnsToExpand, 1);
}

TEST_F(ShippedTilesTest, WhatRefillsTheCellOfADraggedTileIsNotItsPartner) {
    drawn.Add("R.RR");
    drawn.Cell(0, 0).tileSpawnerInfo.emplace().tileSpawnRules.push_back(DrawnLevel::Rule('-'));
    drawn.Cell(0, 0).tileSpawnerInfo->checkBoardProbability = false;
    Start();
    int specialsFired = 0;
    auto destructions = Match3BoardElement::OnStartElementDestroy.Subscribe(
        [&](Match3BoardElement& element) { specialsFired += static_cast<bool>(element.destroyEffectPrefab); });
    played->Drag(Tile(0, 0), TileMoveDirection::Right);
    Settle();
    EXPECT_EQ(Text(), "-...");
    EXPECT_EQ(specialsFired, 0);
}

TEST_F(ShippedTilesTest, RandomIceWithoutALayerIsFreedAtTheStart) {
    drawn.Add("iG");
    drawn.Cell(0, 0).initialTileSpawnRule->ruleEntries.front().health = 1;
    Start();
    EXPECT_EQ(Tile(0, 0).TileType, TileType::NORMAL);
}

TEST_F(ShippedTilesTest, ATileThatALevelGivesNoHealthGoesAtTheFirstHit) {
    drawn.Add("RG");
    drawn.Cell(0, 0).initialTileSpawnRule->ruleEntries.front().health = 0;
    drawn.Cell(0, 1).initialTileSpawnRule = DrawnLevel::Rule('c');
    drawn.Cell(0, 1).initialTileSpawnRule->ruleEntries.front().health = 0;
    Start();
    for (int column : {0, 1}) Tile(0, column).DestroyTile(&played->logic);
    Settle();
    EXPECT_EQ(Text(), "..");
}

TEST_F(ShippedTilesTest, BalloonsAndRotatorsKeepOutOfMatchesOfOtherKinds) {
    for (auto board : {"^^@", "@@@", "^^ / ^*"}) {
        Play(board);
        EXPECT_EQ(Text(), board);
    }
    for (auto board : {"**GBY / R^BYG", "**GBY / R@BYG", "**GBY / R*BYG"}) {
        Play(board);
        Ref beyondOneBomb = &Tile(0, 3);
        played->Drag(Tile(0, 0), TileMoveDirection::Right);
        Settle();
        EXPECT_FALSE(beyondOneBomb) << board << " became " << Text();
    }
}

TEST_F(ShippedTilesTest, TheSwapThatABalloonForcesCostsNoMove) {
    for (int tapped : {0, 1}) {
        Play("RG / BY / ^-");
        played->Tap(Tile(2, tapped));
        Settle();
        EXPECT_EQ(MovesLeft(), 24) << tapped;
        EXPECT_EQ(Tile(2, 0).color, TileColorType::Red) << Text();
    }
}

TEST_F(ShippedTilesTest, AirplanesClearTheWayOfADropper) {
    drawn.Add("RdG / GBR / BRY").winCond = DrawnLevel::TileGoal(TileType::DROPPER, TileColorType::None, 1);
    Start();
    for (int flight = 0; flight < 10; ++flight)
        EXPECT_THAT(FindController<ObjectiveDestroyerController>()->GetTarget(),
                    testing::AnyOf(&Tile(1, 1), &Tile(2, 1)));
}

TEST_F(ShippedTilesTest, ChainsComeAboveATutorialsOverlayAndGoBackWithTheirTile) {
    Play("cG");
    auto& tile = dynamic_cast<BH_LayeredTile&>(Tile(0, 0));
    auto& inside = *tile.view->spriteRenderer;
    auto& chain = dynamic_cast<BH_ChainLayeredTileView&>(*tile.view).Outermost()->Need<SpriteRenderer>();
    tile.view->UpdateSortingOrder(2, "UI");
    tile.UpdateChainSortingOrder();
    EXPECT_EQ(inside.sortingOrder, 2);
    EXPECT_EQ(chain.sortingOrder, 3);
    tile.view->UpdateSortingOrder(0, "Default");
    EXPECT_TRUE(chain.sortingLayer == inside.sortingLayer);
    EXPECT_GT(chain.sortingOrder, inside.sortingOrder);
}

TEST_F(ShippedTilesTest, ATapOnARotatorSpendsOneMoveUnlessItIsFree) {
    for (bool isFree : {false, true}) {
        Play("RGB/G@R/BRY");
        Ref rotator = &dynamic_cast<MovableTile&>(Tile(1, 1));
        if (isFree) rotator->consumeMoveOnClick = false;
        played->Tap(*rotator);
        Settle();
        EXPECT_FALSE(rotator);
        EXPECT_EQ(MovesLeft(), isFree ? 25 : 24);
    }
}

TEST_F(ShippedTilesTest, TheCheckerNamesWhoKeepsTheBoardBusy) {
    Play("RG");
    auto& checker = *StabilityChecker::Instance();
    checker.activateLog = true;
    StabilityLock first(Tile(0, 1)), second(Tile(0, 1));
    ASSERT_EQ(checker.LockObjets.size(), 1u);
    EXPECT_EQ(checker.LockObjets.begin()->second.owner.Get(), &Tile(0, 1));
    EXPECT_THAT(played->log.lines.back().text, testing::HasSubstr("Locks = 2"));
}

TEST_F(ShippedTilesTest, TheLoaderGivesTheFallAndTheTutorials) {
    Play("RG");
    auto& loader = *FindService<Match3DataLoaderService>();
    EXPECT_TRUE(dynamic_cast<BH_MoveDefinition*>(loader.defaultMoveDefinition));
    EXPECT_EQ(Tile(0, 0).movement->moveDefinition, loader.defaultMoveDefinition);

    InGameTutorialConfig lamps;
    ASSERT_TRUE(loader.inGameTutorialSet);
    loader.inGameTutorialSet->tutorials = {{nullptr, TutorialName::BombTutorial},
                                           {&lamps, TutorialName::LampsTutorial}};
    EXPECT_EQ(loader.GetInGameTutorial(TutorialName::LampsTutorial), &lamps);
    EXPECT_TRUE(AssetPath::Load<DefaultTile>("Assets/Game/Resources/Tiles/ROTATOR.prefab"));
}

TEST_F(ShippedTilesTest, EveryGoalHasAPicture) {
    Play("RG");
    auto& images = The<DataAssets>().Load<TileImageSet>("catalogue/board/tile-images.json");
    for (SceneObject* prefab : The<DataAssets>().Load<TileSet>("catalogue/board/tiles.json").prefabs) {
        auto& tile = prefab->Need<DefaultTile>();
        auto* entry = images.GetTileImage(tile.TileType, tile.color);
        EXPECT_TRUE(entry && static_cast<const Sprite*>(entry->image)) << prefab->name;
    }
    EXPECT_TRUE(static_cast<const Sprite*>(images.layerImage));
}

}    // namespace
}    // namespace game
