#include "Match3BoardRenderer.h"

#include "app/services/ServiceLocator.h"
#include "engine/base/Strings.h"
#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/setup/BoardDataProvider.h"
#include "match3/board/setup/BorderManager.h"
#include "match3/board/setup/ConfigLevel.h"
#include "match3/board/setup/Match3DataLoaderService.h"
#include "match3/board/tiles/Blocker.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/engine/matches/MatchesUndoer.h"
#include "match3/engine/spawn/AdaptiveDifficultyBoardData.h"
#include "match3/engine/spawn/RuleEntryPropertiesProvider.h"
#include "match3/engine/spawn/TileSpawnerBehaviour.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"

namespace game {

BoardData& Match3BoardRenderer::Board() const { return Host().Need<BoardData>(); }

// ---- Set-up

void Match3BoardRenderer::InitComponent() {
    BorderManager = Host().Find<game::BorderManager>();
    if (BorderManager) BorderManager->Init();
    if (useDefaultConfiguration) LoadDefaultConfiguration();

    OnBoardStartedSetup.Raise(*this);
    LoadBoardSetupFromHierarchy();
    SetWinConditionsTileGroups();
    for (int row = 0; row < Board().numRows; ++row)
        for (int column = 0; column < Board().numColumns; ++column)
            if (auto* piece = Board()[row, column]) PlacePiece(*piece);
            else LogError(Format("BoardPiece at board pos: {0}, {1} is NULL! ", row, column));
    DetermineBoardLinks();
    ConfigureSpawners();
    Board().ApplyActionToRow(Board().numRows - 1, [](auto& piece) { piece.IsFloor = true; });
    InitBoardTiles();

    if (Match3BoardGameLogic::IsInstanceValid())
        if (auto& undoer = Match3BoardGameLogic::Instance()->MatchesUndoer) undoer->UndoMatches();
    OnBoardFinishedSetup.Raise(*this);
}

void Match3BoardRenderer::LoadDefaultConfiguration() {
    auto& locator = ServiceLocator::Instance();
    if (!boardConfiguration && locator.ExistsService<Match3DataLoaderService>())
        boardConfiguration = locator.GetService<Match3DataLoaderService>()->defaultBoardConfiguration;
    if (!boardConfiguration) return;
    horizontalTileDistance = boardConfiguration->HorizontalTileDistance;
    horizontalTileOffset = boardConfiguration->HorizontalTileOffset;
    verticalTileDistance = boardConfiguration->VerticalTileDistance;
    verticalTileOffset = boardConfiguration->VerticalTileOffset;
    is3DMode = boardConfiguration->Is3DMode;
}

void Match3BoardRenderer::LoadBoardSetupFromHierarchy() {
    for (auto* piece : Host().FindAllBelow<Match3BoardPiece>(Include::All)) {
        auto at = BoardCoord::None();
        Guarded([&] { at = piece->BoardCoord(); });
        if (!Board().IsValidCoord(at.Row, at.Col)) {
            LogError("[Match3BoardRenderer] There is no place on the board for " + piece->Host().name);
            piece->Host().DestroyNow();
            continue;
        }
        piece->Host().Active(true);
        piece->InitComponent(false);
        if (auto* tile = piece->Tile()) {
            if (piece->initialTileSpawnRule.ruleEntries.empty()) tile->Host().Active(true);
            else tile->Host().DestroyNow();
        }
        if (auto* other = Board()[at]) {
            LogError("[Match3BoardRenderer] Two cells have the same place: " + piece->Host().name);
            other->Host().DestroyNow();
        }
        Board().Put(at, piece);
    }
}

// Goals and the rules that fill the board may share a colour group. This gives each group its colour: that of the goal
// in the group, or else of the goal that a rule in the group names.
void Match3BoardRenderer::SetWinConditionsTileGroups() {
    auto& groups = Board().Provider->tileGroups;
    if (auto* goal = Board().WinCondition())
        for (auto* part : goal->Host().FindAllBelow<AbstractWinCondition>()) {
            int group = part->GetTileColorGroup();
            auto colors = group == -1 ? std::vector<TileColorType>() : part->GetWinConditionColors();
            if (!colors.empty() && colors.front() != TileColorType::None) groups[group] = colors.front();
        }

    for (auto* piece : Board().GetAllPieces(false))
        for (auto& entry : piece->initialTileSpawnRule.ruleEntries) {
            if (entry.initialGroup == -1 || !entry.winCondition || groups.contains(entry.initialGroup)) continue;
            auto wanted = entry.winCondition->GetConditionTiles();
            if (auto* tile = wanted.empty() ? nullptr : dynamic_cast<DefaultTile*>(wanted.front()))
                groups[entry.initialGroup] = tile->color;
        }
}

void Match3BoardRenderer::PlacePiece(Match3BoardPiece& piece) {
    auto across = static_cast<float>(piece.boardPosition.Col), down = static_cast<float>(piece.boardPosition.Row);
    piece.LocalPosition({horizontalTileDistance * across + horizontalTileOffset,
                         verticalTileDistance * -down + verticalTileOffset, is3DMode ? 0 : down / 10});
    if (piece.IsEmpty()) return;
    if (piece.IsTileBlocker()) SpawnBlockers(piece);
    SpawnInitialTile(piece);
}

void Match3BoardRenderer::SpawnBlockers(Match3BoardPiece& piece) {
    LogDebug("SpawnBlockers " + piece.boardPosition.ToString());
    auto* walls = Board().blockerViewSet;
    if (!walls) return LogWarning("[Match3BoardRenderer] The board has no set of walls");
    for (auto direction : piece.blocker->BlockedDirections())
        if (auto* wall = walls->InstantiateFirstPrefab<BlockerView>()) {
            wall->BlockedMoveDirection = direction;
            wall->Host().Parent(&piece.Host(), Keep::LocalPlace);
            piece.blocker->BlockerView.emplace_back(wall);
        }
    piece.ResetBlockersPosition();
}

void Match3BoardRenderer::SpawnInitialTile(Match3BoardPiece& piece) {
    auto& rule = piece.initialTileSpawnRule;
    if (rule.ShouldSpawnedTileIgnoreAntiMatchSystems()) rule.isTileIgnoredByAntiMatchSystems = true;
    if (rule.ruleEntries.empty()) return;
    if (auto* tile = rule.SpawnNewTile(true)) AttachTileToBoardAt(piece, tile, false, true);
}

void Match3BoardRenderer::DetermineBoardLinks() {
    bool hasBorders = Board().ConfigLevel() && Board().ConfigLevel()->EnableBorders;
    if (hasBorders && !Board().borderSet)
        LogError("[Match3BoardRenderer] BorderSet is null and you're trying to draw border for pieces");
    for (auto* piece : Board().GetAllPieces(false)) {
        if (piece->autoDetermineLinks) piece->UpdateLinks();
        if (hasBorders && Board().borderSet) piece->CalculateBorder();
    }
}

void Match3BoardRenderer::ConfigureSpawners() {
    if (!Board().SpawnersEnabled()) return;
    adaptiveDiffBoardData = std::make_shared<AdaptiveDifficultyBoardData>(Board());
    for (auto* piece : Board().GetAllPieces(false))
        if (piece->tileSpawner) piece->tileSpawner->InitComponent(adaptiveDiffBoardData.get());
}

void Match3BoardRenderer::InitBoardTiles() {
    SetupBoardTiles();
    std::vector<Ref<DefaultTile>> tiles;
    for (auto* piece : Board().GetAllPieces(false)) {
        auto* tile = piece->Tile();
        if (!tile || tile->Initialized) continue;
        piece->TileRef(nullptr);
        tile->InitComponent(false);
        IncrementTileCounter(tile->TileType);
        piece->Tile(tile);
        tiles.emplace_back(tile);
    }
    for (auto& tile : tiles)
        if (tile) tile->InitComponent(false);    // again, now that every cell holds its tile
}

// ---- Tiles

DefaultTile* Match3BoardRenderer::SpawnSpecificTile(TileType tileType, TileColorType color,
                                                    const PropertiesData* properties, bool isBoardSetup, int health) {
    auto* tile = Host().Need<BoardDataProvider>().GetTile(tileType, color);
    if (!tile) return nullptr;
    if (properties && !properties->properties.empty()) {
        RuleEntryPropertiesProvider::SetProperties(*tile, properties->FilterByContext(PropertyContext::AUTO_GENERADED));
        tile->PropertiesData.properties = properties->FilterByContext(PropertyContext::NONE);
    }
    if (!isBoardSetup) tile->InitComponent(false);
    IncrementTileCounter(tileType);
    // A tile without any health could never go, and its first hit would keep the board waiting for ever.
    if (health >= 0 && !tile->LockInitialHealth) tile->health = std::max(health, 1);
    return tile;
}

DefaultTile* Match3BoardRenderer::SpawnSpecificTileAt(BoardCoord at, TileType tileType, TileColorType color,
                                                      const PropertiesData* properties, bool offBoardTile,
                                                      bool isBoardSetup) {
    auto* piece = Board()[at];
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
    if (isBoardSetup) piece.TileRef(tile);    // InitBoardTiles links it to its cell
    else piece.Tile(tile);
    if (resetTilePosition) piece.ResetTilePosition();
    if (!offBoardTile && !isBoardSetup) tile->InitComponent(false);
    tile->RaiseOnAnyTileAttachedToBoard();
}

}    // namespace game
