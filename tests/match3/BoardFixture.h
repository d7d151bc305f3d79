#pragma once

#include "engine/base/Clock.h"
#include "engine/base/Process.h"
#include "engine/base/Random.h"
#include "match3/board/BH_Match3BoardPiece.h"
#include "match3/board/BoardData.h"
#include "match3/board/play/BH_Move.h"
#include "match3/board/play/BH_MoveDefinition.h"
#include "match3/board/play/TileMovementService.h"
#include "match3/board/setup/BoardDataProvider.h"
#include "match3/board/setup/ConfigLevel.h"
#include "match3/board/setup/LevelBoardData.h"
#include "match3/board/setup/Match3BoardRenderer.h"
#include "match3/board/tiles/BH_DefaultTile.h"
#include "match3/board/tiles/DestructibleComboTile.h"
#include "match3/engine/matches/AbstractMatchesFinder.h"
#include "match3/engine/matches/LockChecker.h"
#include "match3/engine/matches/MatchRuleBase.h"
#include "match3/engine/matches/StabilityChecker.h"
#include "match3/engine/spawn/ProbabilisticBoardController.h"
#include "match3/engine/spawn/TileSpawnerBehaviour.h"
#include "match3/flow/goals/MoveLoseCondition.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"
#include "match3/presentation/board/BoardAnimations.h"

#include <gmock/gmock.h>

namespace game {

// A level whose boards are drawn in text, rows parted by "/":
//
//     auto& board = Show("RGB / R2G / .#_");
//     Piece(1, 0).Tile()->DestroyTile(&game);
//     RunUntilSettled();
//     EXPECT_EQ(Text(), "RGB / .2G / .#_");
//
// Capital letters are plain tiles (Red, Green, Blue, Yellow, Pink, White), digits specials by the number of their kind,
// with 5 for the airplane. "." is a cell without a tile, "#" a hole, and "_" one that tiles fall through. A test may add
// tiles and cells of its own, also in place of these, and components to `game`. An error in the log that a test hasn't
// asked for by Logged() makes it fail.
class BoardFixture : public testing::Test {
protected:
    BoardFixture() {
        The<Random>().Seed(1);
        // Frames are counted at these speeds, whatever suits the player best.

        falling.maxVel = 13;
        falling.initialVel = 1;
        falling.accelerationFallTime = 0.5f;
        game.Add<BoardAnimations>();
        game.Add<TileMovementService>();
        logic = &game.Add<Match3BoardGameLogic>();
        logic->LevelBoardData = &The<Scenes>().Add("Level").Add<LevelBoardData>();
        auto& limit = game.Add<MoveLoseCondition>();
        limit.CheckMoves = false;
        logic->LevelBoardData->globalLoseCondition = &limit;

        for (auto color : {TileColorType::Red, TileColorType::Green, TileColorType::Blue, TileColorType::Yellow,
                           TileColorType::Pink, TileColorType::White})
            AddTile<BH_DefaultTile>(NameOf(color).front(), TileType::NORMAL, color);
        for (auto [letter, type] : {std::pair{'1', TileType::SPECIAL_BOMB},
                                    {'2', TileType::SPECIAL_ROW},
                                    {'3', TileType::SPECIAL_COLUMN},
                                    {'4', TileType::SPECIAL_BOMB_COLOR},
                                    {'5', TileType::SPECIAL_AIRPLANE}})
            AddTile<DestructibleComboTile>(letter, type);
        AddHole('#', false);
        AddHole('_', true);
    }

    void TearDown() override {
        for (auto& line : log.lines)
            if (line.level == LogLevel::Error) ADD_FAILURE() << "logged: " << line.text;
    }

    // ---- What the letters mean

    // The template, whose fields a test may change until the board is shown.
    template<class T> T& AddTile(char letter, TileType type, TileColorType color = TileColorType::None) {
        auto& object = *templates.emplace_back(std::make_unique<SceneObject>(std::string(NameOf(type)) + letter));
        auto& tile = object.Add<T>();
        object.Add<BH_Move>().moveDefinition = &falling;
        tile.TileType = type;
        tile.color = color;
        tiles[letter] = &tile;
        return tile;
    }

    // The letter stands for a cell of that class, and for the tile on it: none, or that of another letter.
    using Prepare = std::function<void(Match3BoardPiece&)>;
    template<class T = BH_Match3BoardPiece> void AddCell(char letter, char tile, Prepare prepare = {}) {
        cells[letter] = {tile, [prepare](SceneObject& object) -> Match3BoardPiece& {
                             auto& piece = object.Add<T>();
                             if (prepare) prepare(piece);
                             return piece;
                         }};
    }
    void AddHole(char letter, bool letsTilesFall) {
        AddCell(letter, '.', [=](Match3BoardPiece& piece) {
            piece.IsEmpty(true);
            piece.allowTileFalling = letsTilesFall;
        });
    }

    // ---- Boards

    // Adds a board to the level and plays it.
    BoardData& Show(std::string_view text) {
        auto& board = AddBoard(text);
        Play(board);
        return board;
    }

    BoardData& AddBoard(std::string_view text) {
        auto object = std::make_unique<SceneObject>("Board");
        auto& board = object->Add<BoardData>();
        auto& renderer = object->Add<Match3BoardRenderer>();
        renderer.horizontalTileDistance = renderer.verticalTileDistance = 1;
        renderer.useDefaultConfiguration = false;
        auto& switches = object->Add<ConfigLevel>();
        switches.CombosEnabled = switches.SpawnersEnabled = true;
        switches.EnableBorders = false;
        object->Add<ProbabilisticBoardController>();
        auto& provider = object->Add<BoardDataProvider>();
        for (auto& [letter, tile] : tiles)
            provider.tilesData.push_back({tile, tile->color == TileColorType::None ? 0.0f : 1.0f});

        board.numRows = 1;
        board.numColumns = 0;
        int column = 0;
        for (char letter : text) {
            if (letter == '/') ++board.numRows, column = 0;
            if (letter == '/' || letter == ' ') continue;
            AddPiece(*object, {board.numRows - 1, column++}, letter);
            board.numColumns = std::max(board.numColumns, column);
        }
        object->Active(false);
        logic->LevelBoardData->Host().Adopt(std::move(object));
        return board;
    }

    void Play(BoardData& board) {
        if (logic->CurrentBoardData) logic->CurrentBoardData->Host().Destroy();
        logic->CurrentBoardData = &board;
        for (auto& row : board.Host().Need<BoardDataProvider>().tilesData)    // there is no data loader here
            if (auto* movement = row.tile->Host().Find<Move>(); movement && !movement->moveDefinition)
                movement->moveDefinition = &falling;
        board.Host().Active(true);
        board.InitComponent();
        auto* finder = game.FindBelow<AbstractMatchesFinder>();
        logic->MatchesFinder = finder;
        logic->TileMovementService->Init(finder);
        StabilityChecker::Instance()->Init(finder, logic->TileMovementService.Get());
        logic->StartGame(0);
    }

    Match3BoardPiece& Piece(int row, int column) { return *(*logic->CurrentBoardData)[row, column]; }
    DefaultTile& Tile(int row, int column) { return *Ref(Piece(row, column).Tile()); }

    // The board in play as it is now. "?" is a tile that no letter stands for.
    std::string Text() {
        std::string text;
        for (auto* piece : logic->CurrentBoardData->GetAllPieces(false)) {
            if (piece->boardPosition.Col == 0 && piece->boardPosition.Row > 0) text += " / ";
            text += LetterOf(*piece);
        }
        return text;
    }

    // ---- Time

    void Run(double seconds) { process.RunFrames(static_cast<int>(std::lround(seconds * 60))); }

    bool IsSettled() {
        return StabilityChecker::Instance()->IsStable() && !LockChecker::Instance()->IsLocked() &&
               !logic->CheckAnyTilePendingAction();
    }

    // Tells how long that took.
    double RunUntilSettled(double mostSeconds = 30) {
        double start = The<Clock>().Now();
        do process.RunFrame(1 / 60.0);
        while (!IsSettled() && The<Clock>().Now() < start + mostSeconds);
        EXPECT_TRUE(IsSettled()) << "after " << mostSeconds << " s the board is still " << Text();
        return The<Clock>().Now() - start;
    }

    // Whether this part of a text has been logged, once for each line.
    bool Logged(LogLevel level, std::string_view part) {
        auto line = std::ranges::find_if(
            log.lines, [=](auto& one) { return one.level == level && one.text.find(part) != std::string::npos; });
        if (line == log.lines.end()) return false;
        log.lines.erase(line);
        return true;
    }

    std::vector<std::unique_ptr<SceneObject>> templates;    // these outlive the process, whose objects refer to them
    LogCapture log;
    Process process;
    BH_MoveDefinition& falling = The<DataAssets>().Load<BH_MoveDefinition>("catalogue/board/falling.json");
    SceneObject& game = The<Scenes>().Add("Game");
    Match3BoardGameLogic* logic;
    bool spawnersOnTop = false;    // the cells of the top row refill themselves

private:
    struct CellKind {
        char tile;
        std::function<Match3BoardPiece&(SceneObject&)> add;
    };

    void AddPiece(SceneObject& board, BoardCoord at, char letter) {
        auto& object = board.AddChild(at.FormatName("Cell"));
        auto kind = cells.find(letter);
        auto& piece = kind == cells.end() ? object.Add<BH_Match3BoardPiece>() : kind->second.add(object);
        auto tile = tiles.find(kind == cells.end() ? letter : kind->second.tile);
        if (tile != tiles.end())
            piece.initialTileSpawnRule.ruleEntries = {RuleEntry(tile->second->TileType, tile->second->color)};
        if (!spawnersOnTop || at.Row > 0 || piece.IsEmpty()) return;
        piece.IsTileSpawner(true);
        object.Add<TileSpawnerBehaviour>();
    }

    char LetterOf(const Match3BoardPiece& piece) const {
        if (piece.IsEmpty()) return piece.allowTileFalling ? '_' : '#';
        if (!piece.Tile()) return '.';
        for (auto& [letter, tile] : tiles)
            if (tile->TileType == piece.Tile()->TileType && tile->color == piece.Tile()->color) return letter;
        return '?';
    }

    std::map<char, DefaultTile*> tiles;
    std::map<char, CellKind> cells;
};

}    // namespace game
