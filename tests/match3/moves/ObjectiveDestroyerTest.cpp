#include "engine/scene/Templates.h"
#include "match3/board/tiles/BH_LampTile.h"
#include "match3/engine/board/ObjectiveDestroyerController.h"
#include "match3/engine/board/ObjectiveDestroyerRules.h"
#include "match3/engine/board/PossibleMatchesController.h"
#include "match3/flow/goals/CombinedWinCondition.h"
#include "match3/flow/goals/DestroyTileWinCondition.h"
#include "match3/flow/logic/ControllerManager.h"
#include "tests/match3/BoardFixture.h"

namespace game {

struct ObjectiveDestroyerTest : BoardFixture {
    template<class Rule> Rule& AddRule() {
        auto& rule = The<Scenes>().Add("Rule").Add<Rule>();
        controller.AddRule(&rule);
        return rule;
    }
    TileObjectiveDestroyerRule& AddRuleFor(TileColorType color) {
        auto& rule = AddRule<TileObjectiveDestroyerRule>();
        rule.tileColor = color;
        return rule;
    }

    // Where it lies.
    std::string Target() {
        auto* target = controller.GetTarget();
        if (!target)
            return Logged(LogLevel::Error, "[ObjectiveDestroyerController] Board element to go not found.") ? "fault"
                                                                                                            : "none";
        auto* tile = dynamic_cast<DefaultTile*>(target);
        auto place = tile ? tile->BoardPiece()->boardPosition : target->boardPosition;
        return std::to_string(place.Row) + std::to_string(place.Col);
    }

    ObjectiveDestroyerController& controller = game.Add<ObjectiveDestroyerController>();
};

// Specials take off together, and the goal wants one tile more. That the last one finds everything taken is no fault.
TEST_F(ObjectiveDestroyerTest, ATargetThatIsClaimedIsntGivenAgain) {
    Show("RG#");
    AddRuleFor(TileColorType::Green);
    EXPECT_EQ(Target(), "01");
    Tile(0, 1).Retain(logic);
    EXPECT_EQ(Target(), "fault") << "no rule is left for the free cell";
    AddRule<RandomObjectiveDestroyerRule>();
    EXPECT_EQ(Target(), "00");
    Piece(0, 0).Retain(logic);
    EXPECT_EQ(Target(), "none");
}

TEST_F(ObjectiveDestroyerTest, SpecialsAreNoTargets) {
    Show("12 / 3.");
    AddRule<RandomObjectiveDestroyerRule>();
    EXPECT_EQ(Target(), "none");
}

TEST_F(ObjectiveDestroyerTest, WhatIsOutOfSightGoesLast) {
    auto& moves = game.Add<PossibleMatchesController>();
    ControllerManager::Instance()->controllers.emplace_back(&moves);
    moves.firstRowInReach = 1;
    Show("RG / B#");
    AddRule<RandomObjectiveDestroyerRule>();
    for (int i = 0; i < 10; ++i) EXPECT_EQ(Target(), "10");
    Piece(1, 0).Retain(logic);
    EXPECT_THAT(Target(), testing::StartsWith("0"));
}

TEST_F(ObjectiveDestroyerTest, ARuleGoesWithItsGoal) {
    Show("RG");
    auto& goal = game.Add<DestroyTileWinCondition>();
    auto& rule = AddRuleFor(TileColorType::Red);
    rule.associatedWinCondition = &goal;
    AddRuleFor(TileColorType::Green);
    EXPECT_EQ(Target(), "00");
    goal.isCompleted = true;
    EXPECT_EQ(Target(), "01");
    EXPECT_EQ(controller.rules.size(), 1u);
}

TEST_F(ObjectiveDestroyerTest, NamedTilesGoInTheirOrder) {
    auto& board = Show("RGB");
    auto& rule = AddRule<CustomTilesObjectiveDestroyerRule>();
    for (auto [column, priority] : {std::pair{0, 2}, {1, 1}, {2, 2}})
        rule.boardCoordsTiles.emplace_back(0, column).priority = priority;
    controller.InitializeController();
    Match3BoardGameLogic::OnShowBoard.Raise(board);
    EXPECT_EQ(Target(), "01");
    Tile(0, 1).Host().DestroyNow();
    Piece(0, 0).Retain(logic);
    EXPECT_EQ(Target(), "02");
    Tile(0, 0).Host().DestroyNow();
    Tile(0, 2).Host().DestroyNow();
    EXPECT_EQ(Target(), "none");
    EXPECT_TRUE(controller.rules.empty());
}

TEST_F(ObjectiveDestroyerTest, DroppersAreFreed) {
    AddTile<DefaultTile>('D', TileType::DROPPER).isDestructible = false;
    AddRule<DropTileObjectiveDestroyerRule>().tileType = TileType::DROPPER;
    Show("RDR / RRR / RRR");
    for (int i = 0; i < 10; ++i) EXPECT_THAT(Target(), testing::AnyOf("11", "21"));
    Tile(1, 1).IsMoveEnabled(false);
    EXPECT_EQ(Target(), "11");

    // Without one on the board it is about where they come in.
    Show("RRR / RRR");
    Piece(0, 2).IsTileSpawner(true);
    Piece(0, 2).Host().Add<TileSpawnerBehaviour>().possibleSpecialTilesTypes = {TileType::DROPPER};
    EXPECT_EQ(Target(), "12");

    Show("R / R / R");
    Piece(0, 0).IsTileSpawner(true);
    Piece(0, 0).Host().Add<TileSpawnerBehaviour>().possibleSpecialTilesTypes = {TileType::DROPPER};
    Tile(1, 0).IsMoveEnabled(false);
    Tile(1, 0).isDestructible = false;
    EXPECT_EQ(Target(), "20");
}

TEST_F(ObjectiveDestroyerTest, EachGoalGetsARule) {
    ObjectiveDestroyerRuleSet set;
    The<Templates>().Register("AnyRule", [](SceneObject& root) { root.Add<RandomObjectiveDestroyerRule>(); });
    The<Templates>().Register("TileRule", [](SceneObject& root) { root.Add<TileObjectiveDestroyerRule>(); });
    set.prefabs = {Template("AnyRule"), Template("TileRule")};
    controller.ruleSet = &set;
    controller.InitializeController();

    auto& board = Show("RBBG");
    auto& goal = board.Host().Add<CombinedWinCondition>();
    for (auto color : {TileColorType::Green, TileColorType::Red}) {
        auto& part = board.Host().AddChild("Goal").Add<DestroyTileWinCondition>();
        part.TileColor = color;
        part.CheckTileColor = true;
        goal.Conditions.emplace_back(&part);
    }
    Match3BoardGameLogic::OnShowBoard.Raise(board);
    EXPECT_EQ(controller.rules.size(), 3u);
    EXPECT_EQ(Target(), "03");
    goal.Conditions[0]->isCompleted = true;
    EXPECT_EQ(Target(), "00");
}

TEST_F(ObjectiveDestroyerTest, TheGameAlsoAimsAtCells) {
    AddTile<BH_LampTile>('L', TileType::LAMP_OFF);
    auto& games = game.Add<BH_ObjectiveDestroyerController>();
    auto& rule = The<Scenes>().Add("Rule").Add<RandomObjectiveDestroyerRule>();
    games.AddRule(&rule);
    Show(".#L");
    dynamic_cast<BH_LampTile&>(Tile(0, 2)).lampTargetedLocked = true;
    for (int i = 0; i < 10; ++i) EXPECT_EQ(games.GetTarget(), &Piece(0, 0));
}

}    // namespace game
