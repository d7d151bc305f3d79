#include "BoardDataProvider.h"

#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/setup/Match3BoardRenderer.h"
#include "match3/board/setup/TemplateSets.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/presentation/effects/TargetTravellerElementEffect.h"

namespace game {

static constexpr Vector3 offScreen{1000, 1000, 1000};

void BoardDataProvider::InitComponent() {
    for (std::size_t row = 0; row < tilesData.size(); ++row) {
        auto& data = tilesData[row];
        if (data.numMaxInBoard == -1 && data.numMaxTotal >= 0) data.numMaxInBoard = data.numMaxTotal;
        data.tile->typeID = static_cast<int>(row);
    }
}

DefaultTile* BoardDataProvider::GetTilePrefab(TileType tileType, TileColorType tileColor) const {
    for (auto& row : tilesData)
        if (row.tile->TileType == tileType && row.tile->color == tileColor) return row.tile;
    return nullptr;
}

DefaultTile* BoardDataProvider::GetTile(TileType tileType, TileColorType tileColor) {
    auto* prefab = GetTilePrefab(tileType, tileColor);
    if (!prefab) return nullptr;
    auto& tile = Copy(*prefab, &Host());
    tile.Host().LocalPosition(offScreen);
    return &tile;
}

Match3BoardPiece* BoardDataProvider::GetBoardPiece(BoardPieceType type) {
    auto* set = Host().Need<BoardData>().boardPieceSet;
    for (SceneObject* prefab : set ? set->prefabs : std::vector<Template>()) {
        auto* piece = prefab ? prefab->Find<Match3BoardPiece>() : nullptr;
        if (piece && piece->boardPieceType == type) return Copy(*prefab).Find<Match3BoardPiece>();
    }
    return nullptr;
}

Match3BoardPiece* BoardDataProvider::GetPieceInPosition(int row, int column) const {
    return Host().Need<BoardData>()[row, column];
}

TargetTravellerElementEffect* BoardDataProvider::GetTravellerEffect(const SceneObject* prefab, Vector3 position) const {
    return prefab ? Copy(*prefab, position).Find<TargetTravellerElementEffect>() : nullptr;
}

std::vector<TileColorType> BoardDataProvider::GetAvailableColors(bool onlyInBoard) const {
    auto& board = Host().Need<BoardData>();
    auto isOnBoard = [&](TileColorType color) {
        return std::ranges::any_of(board.GetAllPieces(false),
                                   [=](auto* piece) { return piece->Tile() && piece->Tile()->color == color; });
    };
    std::vector<TileColorType> colors;
    for (auto& row : tilesData)
        if (auto color = row.tile->color; color != TileColorType::None && std::ranges::count(colors, color) == 0 &&
                                          (!onlyInBoard || isOnBoard(color)))
            colors.push_back(color);
    return colors;
}

}    // namespace game
