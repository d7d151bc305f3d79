#include "app/services/ServiceLocator.h"
#include "engine/scene/Templates.h"
#include "match3/board/setup/Match3DataLoaderService.h"
#include "match3/flow/goals/TimeLoseCondition.h"
#include "services/config/RemoteConfigManager.h"
#include "services/session/GameSessionData.h"
#include "tests/match3/play/PlayFixture.h"

namespace game {
namespace {

using enum TileColorType;

struct Spawner : PlayFixture {
    Spawner() { spawnersOnTop = true; }

    static std::shared_ptr<TileSpawnRule> Rule(TileColorType color, int executions = -1, bool continues = true) {
        return std::make_shared<TileSpawnRule>(
            TileSpawnRule{{RuleEntry(TileType::NORMAL, color)}, executions, continues});
    }

    BoardData& ShowWith(std::string_view text, TileSpawnRules rules) {
        auto& board = AddBoard(text);
        for (auto* spawner : board.Host().FindAllBelow<TileSpawnerBehaviour>(Include::All))
            spawner->tileSpawnRules = rules;
        Play(board);
        return board;
    }

    // Takes tiles out of the top left cell, and tells by their first letters what has come in their place.
    std::string Refills(int count) {
        std::string colors;
        for (; count > 0; --count) {
            Ref old = Piece(0, 0).Tile();
            Piece(0, 0).Tile(nullptr);
            if (old) old->Host().DestroyNow();
            colors += Piece(0, 0).Tile() ? NameOf(Piece(0, 0).Tile()->color).front() : '.';
        }
        return colors;
    }
};

TEST_F(Spawner, RulesTakeTurnsUntilTheyEnd) {
    ShowWith("B", {Rule(Red, 3), Rule(Green)});
    EXPECT_EQ(Refills(8), "RGRGRGGG");
    ShowWith("B", {Rule(Pink), Rule(Red, 2, false), Rule(Green)});
    EXPECT_EQ(Refills(8), "PRRGPGPG");
}

TEST_F(Spawner, ALevelIsTheSameOnTheNextAttempt) {
    TileSpawnRules rules{Rule(Red, 1), Rule(Green)};
    for (int attempt = 0; attempt < 2; ++attempt) {
        ShowWith("B", rules);
        EXPECT_EQ(Refills(3), "RGG");
    }
}

TEST_F(Spawner, NewTilesFallInFromAbove) {
    ShowWith("BB / BB / ..", {Rule(Red)});
    for (int frame = 0; frame < 60 && Text().front() != 'R'; ++frame) RunFrames(1);
    EXPECT_GT(Tile(0, 0).LocalPosition().y, Piece(0, 0).LocalPosition().y);
    EXPECT_TRUE(Tile(0, 0).IsJustSpawned);
    RunUntilSettled();
    EXPECT_EQ(Text(), "RR / BB / BB");
    ExpectSound();
}

TEST_F(Spawner, ANewTileThatCantFallIsMatchedAllTheSame) {
    auto& chained = AddTile<BH_DefaultTile>('c', TileType::LAYERED_CHAIN_TILE, Red).Host();
    chained.DestroyNow(chained.Need<Move>());
    AddFinder();
    auto rule = std::make_shared<TileSpawnRule>(TileSpawnRule{{RuleEntry(TileType::LAYERED_CHAIN_TILE, Red)}});
    ShowWith("RRB", {rule, Rule(Green)});
    for (int column : {0, 1}) Piece(0, column).tileSpawner->tileSpawnRules = {Rule(column ? Yellow : Blue)};
    Piece(0, 2).Tile()->Host().DestroyNow();
    Piece(0, 2).Tile(nullptr);
    RunUntilSettled();
    EXPECT_EQ(Text(), "BYG");
}

TEST_F(Spawner, ALockedCellIsRefilledWhenItIsFree) {
    ShowWith("B", {Rule(Red)});
    Piece(0, 0).Lock();
    EXPECT_EQ(Refills(1), ".");
    Piece(0, 0).Unlock();
    EXPECT_EQ(Text(), "R");
}

TEST_F(Spawner, WhatFoundNoTileIsTriedAgainOnceTheBoardHasSettled) {
    auto rule = Rule(Red);
    rule->ruleEntries[0].excluyentGroups = {7};
    auto& board = ShowWith("B", {rule});
    board.Provider->tileGroups[7] = Red;
    EXPECT_EQ(Refills(2), "..");
    board.Provider->tileGroups[7] = Pink;
    for (int i = 0; i < 50 && !Piece(0, 0).Tile(); ++i) Match3BoardGameLogic::TryCheckStableBoard();
    EXPECT_EQ(Text(), "R");
}

TEST_F(Spawner, AnEntryWithoutATileLeavesTheDrawToTheOthers) {
    auto rule = Rule(Red);
    rule->ruleEntries[0].excluyentGroups = {7};
    rule->ruleEntries.emplace_back(TileType::NORMAL, Green);
    ShowWith("B", {rule}).Provider->tileGroups[7] = Red;
    EXPECT_EQ(Refills(8), "GGGGGGGG");
}

TEST_F(Spawner, TheFirstTileOfAGroupGivesItItsColour) {
    auto rule = Rule(Green);
    rule->ruleEntries[0].initialGroup = 3;
    auto sameGroup = std::make_shared<TileSpawnRule>();
    sameGroup->ruleEntries[0].initialGroup = 3;
    auto& board = ShowWith("B", {rule, sameGroup});
    EXPECT_EQ(Refills(6), "GGGGGG");
    EXPECT_EQ(board.Provider->tileGroups, (std::map<int, TileColorType>{{3, Green}}));
}

TEST_F(Spawner, ARuleForOnceGoesFirstButNotMoreThanOneInASecond) {
    ShowWith("B", {Rule(Green)});
    Run(1.1);
    for (auto color : {Pink, Red}) Piece(0, 0).tileSpawner->SetSpawnRule(Rule(color));
    EXPECT_EQ(Refills(2), "PG");
    Run(1.1);
    EXPECT_EQ(Refills(2), "RG");
}

TEST_F(Spawner, ARuleThatGoesFirstAndYieldsNothingLeavesItToTheNext) {
    ShowWith("B", {Rule(Green)});
    Run(1.1);
    auto& spawner = *Piece(0, 0).tileSpawner;
    auto barren = Rule(Red), owned = Rule(Pink);
    logic->CurrentBoardData->Provider->tileGroups[1] = Red;
    barren->ruleEntries.front().excluyentGroups = {1};
    TileSpawnRules owner{owned};
    owned->ownerList = &owner;
    owned->numberOfExecutions = 2;
    owned->ruleEntries.front().minDelayForceSpawnRules = 0;
    spawner.SetSpawnRule(barren);
    spawner.SetSpawnRule(owned);
    EXPECT_EQ(Refills(3), "PPG");
    EXPECT_TRUE(owner.empty());
}

TEST_F(Spawner, AMaskCoversTheEntrance) {
    Match3DataLoaderService loader;
    ServiceLocator::Instance().RegisterService(&loader);
    Show("B");
    EXPECT_TRUE(Logged(LogLevel::Error, "Spawner Mask prefab called SpawnMask not found"));

    The<Templates>().Register("Mask", [](SceneObject&) {});
    loader.spawnMaskPrefab = Template("Mask");
    auto& board = AddBoard("B");
    board.Host().FindBelow<TileSpawnerBehaviour>(Include::All)->scaleMask = true;
    Play(board);
    auto* mask = board.Host().FindChild("SpawnMask_[0,0] Cell");
    ASSERT_TRUE(mask);
    EXPECT_EQ(mask->LocalPosition(), Piece(0, 0).LocalPosition() + Vector3(0, 1.1f, -1.5f));
    EXPECT_EQ(mask->LocalScale(), Vector3(1.2f, 1.2f, 1));
}

// ---- The adaptive difficulty of levels 6 to 100

struct ForcedSpawner : Spawner {
    ForcedSpawner() {
        ServiceLocator::Instance().RegisterModel(&session);
        ServiceLocator::Instance().RegisterService(&config);
        config.InitDefaultValues();
    }
    GameSessionData session;
    RemoteConfigManager config;
};

TEST_F(ForcedSpawner, OnlyFromLevelSixToAHundred) {
    for (auto [level, isForced] : {std::pair{5, false}, {6, true}, {100, true}, {101, false}}) {
        session.CurrentLevel = level;
        Show("RGB");
        EXPECT_EQ(Piece(0, 0).tileSpawner->AdaptiveDifficultyEnabled, isForced) << level;
        EXPECT_EQ(Piece(0, 0).tileSpawner->AdaptiveDifficultyParams.blastinessLevel,
                  isForced ? Blastiness::High : Blastiness::Adapted);
    }
}

// A file may say nothing about the difficulty at all.
TEST_F(ForcedSpawner, EveryBoardFillsWithAllItsColours) {
    session.CurrentLevel = 6;
    AddFinder();
    for (bool hasTime : {false, true}) {
        if (hasTime) logic->LevelBoardData->globalLoseCondition = &game.Add<TimeLoseCondition>();
        Show(".....# / ...... / _..#.. / ...... / ......");
        std::map<TileColorType, int> colors;
        for (int round = 0; round < 20; ++round) {
            RunUntilSettled(60);
            ExpectSound();
            for (auto* piece : logic->CurrentBoardData->GetAllPieces(false))
                if (auto* tile = piece->Tile(); tile && tile->color != None) ++colors[tile->color];
            for (int column = 0; column < 5; ++column)
                if (auto* tile = Piece(4, column).Tile()) tile->DestroyTile(logic);
        }
        EXPECT_EQ(colors.size(), 6u);
        EXPECT_LT(colors[White], 2 * colors[Red]);
    }
}

}    // namespace
}    // namespace game
