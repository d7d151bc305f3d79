#include "BoardData.h"

#include "match3/board/Match3BoardPiece.h"
#include "match3/board/setup/BoardDataProvider.h"
#include "match3/board/setup/ConfigLevel.h"
#include "match3/board/setup/Match3BoardRenderer.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/engine/spawn/ProbabilisticBoardController.h"
#include "match3/engine/spawn/TileSpawnerBehaviour.h"
#include "match3/flow/goals/AbstractLoseCondition.h"
#include "match3/flow/goals/AbstractWinCondition.h"

#include <stdexcept>

namespace game {

void BoardData::InitComponent() {
    Provider = &Host().Need<BoardDataProvider>();
    Grid.assign(static_cast<std::size_t>(numRows) * static_cast<std::size_t>(numColumns), nullptr);
    gridRows = numRows;
    gridColumns = numColumns;
    BottomRow(numRows - 1);
    FirstEmptyRow = -1;

    Provider->InitComponent();
    Host().Need<game::ProbabilisticBoardController>().InitComponent(false);
    Host().Need<Match3BoardRenderer>().InitComponent();
    if (auto* goal = WinCondition()) goal->InitComponent();
    if (auto* limit = LoseCondition()) limit->InitComponent();
    RebuildTileDatabase();
}

// ---- The grid

std::size_t BoardData::Index(int row, int column) const {
    if (row < 0 || column < 0 || row >= gridRows || column >= gridColumns)
        throw std::out_of_range(BoardCoord{row, column}.ToString() + " is outside the board");
    return static_cast<std::size_t>(row * gridColumns + column);
}

void BoardData::Put(BoardCoord coord, Match3BoardPiece* piece) {
    Grid[Index(coord.Row, coord.Col)] = piece;
    if (!piece) return;
    piece->Board = this;
    piece->boardPosition = coord;
}

BoardCoord BoardData::GetBoardPosition(int row, int column) const {
    auto* piece = (*this)[row, column];
    return piece ? piece->boardPosition : BoardCoord::None();
}

void BoardData::BottomRow(int value) {
    if (value == bottomRow) return;
    bottomRow = std::min(std::max(value, NumVisibleRows - 1), numRows - 1);
    OnBottomRowChanged.Raise();
}

int BoardData::RowsOf(bool takeCareOfBottomRow) const {
    return takeCareOfBottomRow ? std::min(gridRows, bottomRow + 1) : gridRows;
}

void BoardData::ApplyCancellableActionToAll(const std::function<bool(Match3BoardPiece&)>& goesOn,
                                            bool takeCareOfBottomRow) const {
    if (!goesOn) return;
    for (int row = 0; row < RowsOf(takeCareOfBottomRow); ++row)
        for (int column = 0; column < gridColumns; ++column)
            if (auto* piece = (*this)[row, column]; piece && !goesOn(*piece)) return;
}

void BoardData::ApplyActionToAll(const Action& action, bool takeCareOfBottomRow) const {
    if (!action) return;
    ApplyCancellableActionToAll([&](Match3BoardPiece& piece) { return action(piece), true; }, takeCareOfBottomRow);
}

void BoardData::ApplyActionToColumn(int columnIdx, const Action& action, bool takeCareOfBottomRow) const {
    if (!action) return;
    for (int row = 0; row < RowsOf(takeCareOfBottomRow); ++row)
        if (auto* piece = (*this)[row, columnIdx]) action(*piece);
}

void BoardData::ApplyActionToRow(int rowIdx, const Action& action) const {
    if (!action || rowIdx > bottomRow) return;
    for (int column = 0; column < gridColumns; ++column)
        if (auto* piece = (*this)[rowIdx, column]) action(*piece);
}

std::vector<Match3BoardPiece*> BoardData::GetAllPieces(bool takeCareOfBottomRow) const {
    std::vector<Match3BoardPiece*> all;
    ApplyActionToAll([&](Match3BoardPiece& piece) { all.push_back(&piece); }, takeCareOfBottomRow);
    return all;
}

// ---- Tiles

void BoardData::SwitchTiles(Match3BoardPiece& source, Match3BoardPiece& target, bool immediate) {
    auto *fromSource = source.Tile(), *fromTarget = target.Tile();
    source.Tile(fromTarget);
    target.Tile(fromSource);
    if (!immediate) return;
    if (fromSource) fromSource->LocalPosition(target.LocalPosition());
    if (fromTarget) fromTarget->LocalPosition(source.LocalPosition());
}

void BoardData::SwitchTiles(DefaultTile& src, DefaultTile& dst, bool immediate) {
    if (src.BoardPiece() && dst.BoardPiece()) SwitchTiles(*src.BoardPiece(), *dst.BoardPiece(), immediate);
}

void BoardData::OnEnable() {
    tileEvents += DefaultTile::OnAnyTileAttachedToBoard.Subscribe(this, &BoardData::HandleOnAnyTileAttachedToBoard);
    tileEvents += Match3BoardElement::OnAnyElementDestroyed.Subscribe(this, &BoardData::HandleOnAnyElementDestroyed);
}

void BoardData::HandleOnAnyTileAttachedToBoard(DefaultTile& tile) {
    if (tile.Board.Get() == this) AddToTilesByType(&tile);
}

void BoardData::HandleOnAnyElementDestroyed(Match3BoardElement& element) {
    RemoveFromTilesByType(dynamic_cast<DefaultTile*>(&element));
}

// A tile that goes silently raises no event, so it is taken off the list here.
const TileList& BoardData::GetTilesByTileType(TileType type) {
    auto& tiles = tilesByTileType[type];
    std::erase_if(tiles, [](auto& tile) { return !tile; });
    return tiles;
}

void BoardData::AddToTilesByType(DefaultTile* tile) {
    if (!tile) return;
    RemoveFromTilesByType(tile);
    tilesByTileType[tile->TileType].emplace_back(tile);
}

void BoardData::RemoveFromTilesByType(const DefaultTile* tile) {
    if (!tile) return;
    for (auto& [type, tiles] : tilesByTileType) std::erase_if(tiles, [=](auto& filed) { return filed.Get() == tile; });
}

void BoardData::RebuildTileDatabase() {
    spawners = SearchSpawners();
    for (auto& [type, tiles] : tilesByTileType) tiles.clear();
    ApplyActionToAll([this](Match3BoardPiece& piece) { AddToTilesByType(piece.Tile()); }, true);
}

const std::vector<Ref<TileSpawnerBehaviour>>& BoardData::Spawners() {
    if (spawners.empty()) spawners = SearchSpawners();
    return spawners;
}

std::vector<Ref<TileSpawnerBehaviour>> BoardData::SearchSpawners() const {
    std::vector<Ref<TileSpawnerBehaviour>> found;
    ApplyActionToAll(
        [&](Match3BoardPiece& piece) {
            auto* spawner = piece.IsTileSpawner() ? piece.Host().Find<TileSpawnerBehaviour>() : nullptr;
            if (spawner) found.emplace_back(spawner);
        },
        true);
    return found;
}

// ---- Other components of the board

template<class T> static T* FoundOnce(Ref<T>& found, const SceneObject& object) {
    if (!found) found = object.FindBelow<T>();
    return found.Get();
}

AbstractWinCondition* BoardData::WinCondition() { return FoundOnce(winCondition, Host()); }
AbstractLoseCondition* BoardData::LoseCondition() { return FoundOnce(loseCondition, Host()); }
game::ConfigLevel* BoardData::ConfigLevel() { return FoundOnce(configLevel, Host()); }
Match3BoardRenderer* BoardData::BoardRenderer() { return FoundOnce(boardRenderer, Host()); }
game::ProbabilisticBoardController* BoardData::ProbabilisticBoardController() {
    return FoundOnce(probabilisticBoardController, Host());
}
bool BoardData::SpawnersEnabled() { return ConfigLevel() && ConfigLevel()->SpawnersEnabled; }

std::string BoardData::ToString() const {
    std::string picture;
    for (int row = 0; row < gridRows; ++row) {
        for (int column = 0; column < gridColumns; ++column) {
            auto* piece = (*this)[row, column];
            auto* tile = piece ? piece->Tile() : nullptr;
            char letter = NameOf(tile ? tile->color : TileColorType::None).front();
            picture += letter == 'N' ? "  " : std::string(1, letter);
            picture += "   ";
        }
        picture += "\n";
    }
    return picture;
}

}    // namespace game
