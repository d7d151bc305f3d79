#include "Match3BoardRenderer.h"

#include "engine/scene/SceneObject.h"
#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/setup/BoardDataProvider.h"
#include "match3/board/setup/BorderManager.h"
#include "match3/board/setup/ConfigLevel.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/engine/matches/MatchesUndoer.h"
#include "match3/engine/spawn/TileSpawnerBehaviour.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"

namespace game {

Match3BoardRenderer::Match3BoardRenderer(const Match3BoardRenderer&) = default;

void Match3BoardRenderer::InitComponent() {
    BorderManager = Host().Find<game::BorderManager>();
    if (BorderManager) BorderManager->Init();
    OnBoardStartedSetup.Raise(*this);
    LoadBoardSetupFromHierarchy();
    SetupBoardRendering();
    InitBoardTiles();
    if (Match3BoardGameLogic::IsInstanceValid())
        if (auto& undoer = Match3BoardGameLogic::Instance()->MatchesUndoer) undoer->UndoMatches();
    OnBoardFinishedSetup.Raise(*this);
}

void Match3BoardRenderer::LoadBoardSetupFromHierarchy() {
    for (auto* piece : Host().FindAllBelow<Match3BoardPiece>(Include::All)) {
        piece->Host().Active(true);
        piece->InitComponent(false);
        if (piece->Tile() && !piece->initialTileSpawnRule.ruleEntries.empty()) piece->Tile()->Host().DestroyNow();
        else if (piece->Tile()) piece->Tile()->Host().Active(true);
        Host().Need<BoardData>().Put(piece->BoardCoord(), piece);
    }
}

void Match3BoardRenderer::SetupBoardRendering() {
    auto& board = Host().Need<BoardData>();
    auto pieces = board.GetAllPieces(false);
    for (auto* piece : pieces) {
        auto [row, column] = piece->boardPosition;
        auto across = static_cast<float>(column), down = static_cast<float>(row);
        piece->LocalPosition({horizontalTileDistance * across + horizontalTileOffset,
                              verticalTileDistance * -down + verticalTileOffset, is3DMode ? 0 : down / 10});
        if (piece->IsEmpty()) continue;
        if (auto* tile = piece->initialTileSpawnRule.SpawnNewTile(true)) AttachTileToBoardAt(*piece, tile, false, true);
    }
    for (auto* piece : pieces) {
        if (piece->autoDetermineLinks) piece->UpdateLinks();
        piece->IsFloor = piece->boardPosition.Row == board.numRows - 1;
        if (piece->tileSpawner && board.SpawnersEnabled()) piece->tileSpawner->InitComponent(nullptr);
    }
}

void Match3BoardRenderer::InitBoardTiles() {
    std::vector<DefaultTile*> tiles;
    for (auto* piece : Host().Need<BoardData>().GetAllPieces(true)) {
        auto* tile = piece->Tile();
        if (!tile || tile->Initialized) continue;
        piece->TileRef(nullptr);
        tile->InitComponent(false);
        piece->Tile(tile);
        tiles.push_back(tile);
    }
    for (auto* tile : tiles) tile->InitComponent(false);    // again, now that every cell holds its tile
}

DefaultTile* Match3BoardRenderer::SpawnSpecificTile(TileType tileType, TileColorType color,
                                                    const PropertiesData* properties, bool isBoardSetup, int health,
                                                    bool) {
    auto* tile = Host().Need<BoardDataProvider>().GetTile(tileType, color);
    if (!tile) return nullptr;
    if (properties) tile->PropertiesData.properties = properties->FilterByContext(PropertyContext::NONE);
    if (!isBoardSetup) tile->InitComponent(false);
    IncrementTileCounter(tileType);
    if (health >= 0 && !tile->LockInitialHealth) tile->health = health;
    return tile;
}

DefaultTile* Match3BoardRenderer::SpawnSpecificTileAt(BoardCoord at, TileType tileType, TileColorType color,
                                                      const PropertiesData* properties, bool offBoardTile,
                                                      bool isBoardSetup) {
    auto* piece = Host().Need<BoardData>()[at];
    auto* tile = piece ? SpawnSpecificTile(tileType, color, properties, isBoardSetup) : nullptr;
    if (!tile) return nullptr;
    tile->Host().name = at.FormatName(tile->Host().name);
    if (piece->Tile()) piece->Tile()->Host().DestroyNow();
    AttachTileToBoardAt(*piece, tile, offBoardTile, isBoardSetup);
    return tile;
}

void Match3BoardRenderer::AttachTileToBoardAt(Match3BoardPiece& piece, DefaultTile* tile, bool offBoardTile,
                                              bool isBoardSetup, bool resetTilePosition) {
    if (!tile) return LogError("[Match3BoardRenderer] Try to attach null tile");
    if (isBoardSetup) piece.TileRef(tile);
    else piece.Tile(tile);
    if (resetTilePosition) piece.ResetTilePosition();
    if (!offBoardTile && !isBoardSetup) tile->InitComponent(false);
    tile->RaiseOnAnyTileAttachedToBoard();
}

}    // namespace game
