#pragma once

#include "level/LevelDataSO.h"
#include "match3/board/tiles/DefaultTile.h"

#include <map>

namespace game {

// The file of a level whose boards are drawn in text, rows parted by "/", for a PlayedLevel. It is made of the game's
// own templates. Nothing refills or reshuffles a board unless a test adds that.
//
// R, G, B and Y are plain tiles, "." is none and "#" a hole; for the other letters see `kinds`.
class DrawnLevel {
public:
    BoardDataSO& Add(std::string_view text) {
        auto& board = level.boardDatas.emplace_back();
        board.id = "Board";
        board.databaseSetup.emplace();
        board.configLevel = ConfigLevelInfo{.enableReshuffle = false, .enableBorderManager = false};
        for (auto& [letter, kind] : kinds)
            board.tilesData.push_back({kind.Name(), kind.type == TileType::NORMAL ? 1.0f : 0, -1, -1});
        board.winCond = TileGoal(TileType::NORMAL, TileColorType::Red, 99);
        board.loseCond = Moves(25);
        board.boardPieces.emplace();
        int row = 0, column = 0;
        for (char letter : text) {
            if (letter == '/') ++row, column = 0;
            else if (letter != ' ') board.boardPieces->push_back(MakeCell(row, column++, letter));
        }
        board.boardSetup = BoardSetupInfo{.useDefaultConfiguration = false,
                                          .rows = row + 1,
                                          .columns = column,
                                          .visibleRows = row + 1,
                                          .horizontalTileDistance = 1,
                                          .verticalTileDistance = 1};
        return board;
    }

    // Of the board that was added last.
    BoardPieceSO& Cell(int row, int column) { return *PlaceOf(row, column); }
    // Puts a tile there that has no letter.
    RuleEntryInfo& Put(int row, int column, TileType type) {
        level.boardDatas.back().tilesData.push_back({std::string(NameOf(type)), 0, -1, -1});
        auto& tile = Cell(row, column).initialTileSpawnRule.emplace(Rule('*')).ruleEntries.front();
        tile.spawnType = type;
        return tile;
    }
    void Bury(int row, int column, std::string id) {
        auto cell = std::make_unique<LayeredBoardPieceSO>();
        SetUp(*cell, row, column, std::move(id));
        cell->type = BoardPieceType::LAYER_TREASURE;
        cell->health = 2;
        cell->destroyLayerOnDestroyTile = true;
        cell->initialTileSpawnRule = std::move(Cell(row, column).initialTileSpawnRule);
        PlaceOf(row, column) = std::move(cell);
    }

    void RefillFromTop() {
        for (int column = 0; column < level.boardDatas.back().boardSetup->columns; ++column) {
            if (Cell(0, column).isEmpty) continue;
            auto& spawner = Cell(0, column).tileSpawnerInfo.emplace();
            spawner.checkBoardProbability = true;
            spawner.tileSpawnRules.emplace_back().ruleEntries.emplace_back();
        }
    }

    // Plain tiles without a match, for a test to put its own letters into.
    static std::vector<std::string> Calm(int size) {
        std::vector<std::string> rows(static_cast<std::size_t>(size));
        for (int row = 0; row < size; ++row)
            for (int column = 0; column < size; ++column) rows[row] += "RGBY"[(2 * row + column) % 4];
        return rows;
    }
    BoardDataSO& AddRows(const std::vector<std::string>& rows) {
        std::string text;
        for (auto& row : rows) text += (text.empty() ? "" : "/") + row;
        return Add(text);
    }

    std::string Text() const { return WriteJson(Write(level)); }

    static TileSpawnRuleInfo Rule(char letter) {
        TileSpawnRuleInfo rule;
        if (letter == '.' || letter == '#') return rule;
        auto& entry = rule.ruleEntries.emplace_back();
        entry.spawnType = kinds.at(letter).type;
        entry.spawnColor = kinds.at(letter).color;
        entry.randomType = entry.randomColor = false;
        return rule;
    }

    static std::unique_ptr<AbstractWinConditionSO> TileGoal(TileType type, TileColorType color, int count) {
        auto goal = std::make_unique<DestroyTileWinConditionSO>();
        goal->id = "BH_RemoveTileWinCondition";
        goal->tileType = type;
        goal->tileColor = color;
        goal->checkTileColor = color != TileColorType::None;
        goal->minTiles = count;
        return goal;
    }

    static std::unique_ptr<AbstractLoseConditionSO> Moves(double count) {
        auto limit = std::make_unique<AbstractLoseConditionSO>();
        limit->id = "MoveLoseCondition";
        limit->extraParams = Dictionary{{{"MaxMoves", count}}};
        return limit;
    }

    // The letter of a tile on the board in play.
    static char LetterOf(const DefaultTile* tile) {
        for (auto& [letter, kind] : kinds)
            if (tile && tile->TileType == kind.type && tile->color == kind.color) return letter;
        return tile ? '?' : '.';
    }

private:
    struct Kind {
        TileType type;
        TileColorType color;
        std::string Name() const {
            return std::string(NameOf(type)) + (color == TileColorType::None ? "" : "_" + std::string(NameOf(color)));
        }
    };
    static inline const std::map<char, Kind> kinds{
        {'R', {TileType::NORMAL, TileColorType::Red}},
        {'G', {TileType::NORMAL, TileColorType::Green}},
        {'B', {TileType::NORMAL, TileColorType::Blue}},
        {'Y', {TileType::NORMAL, TileColorType::Yellow}},
        {'*', {TileType::SPECIAL_BOMB, TileColorType::None}},
        {'-', {TileType::SPECIAL_ROW, TileColorType::None}},
        {'|', {TileType::SPECIAL_COLUMN, TileColorType::None}},
        {'o', {TileType::SPECIAL_BOMB_COLOR, TileColorType::None}},
        {'a', {TileType::SPECIAL_AIRPLANE, TileColorType::None}},
        {'t', {TileType::MOVABLE_LAYER, TileColorType::None}},
        {'s', {TileType::SPECIAL_BLOCKER, TileColorType::None}},
        {'^', {TileType::SPECIAL_BALLOON, TileColorType::None}},
        {'@', {TileType::ROTATOR, TileColorType::None}},
        {'d', {TileType::DROPPER, TileColorType::None}},
        {'i', {TileType::LAYERED_FOOD_TILE, TileColorType::None}},
        {'c', {TileType::LAYERED_CHAIN_TILE, TileColorType::Red}},
        {'j', {TileType::COLLECTIBLE_CONTAINER, TileColorType::None}},
        {'k', {TileType::COLLECTIBLE_FROM_CONTAINER, TileColorType::None}},
    };

    static void SetUp(BoardPieceSO& cell, int row, int column, std::string id) {
        cell.id = std::move(id);
        cell.row = row;
        cell.col = column;
        cell.health = 1;
        cell.allowTileFalling = cell.allowTileDestroy = cell.autoDetermineLinks = true;
    }

    static std::unique_ptr<BoardPieceSO> MakeCell(int row, int column, char letter) {
        auto cell = std::make_unique<BH_Match3BoardPieceSO>();
        SetUp(*cell, row, column, "Cell");
        cell->isEmpty = letter == '#';
        cell->initialTileSpawnRule = Rule(letter);
        return cell;
    }

    std::unique_ptr<BoardPieceSO>& PlaceOf(int row, int column) {
        auto& board = level.boardDatas.back();
        return board.boardPieces->at(static_cast<std::size_t>(row * board.boardSetup->columns + column));
    }

    LevelDataSO level;
};

}    // namespace game
