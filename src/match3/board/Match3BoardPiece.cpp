#include "Match3BoardPiece.h"

#include "match3/board/BoardData.h"
#include "match3/board/ChildObjects.h"
#include "match3/board/IObjectiveTurner.h"
#include "match3/board/setup/BoardDataProvider.h"
#include "match3/board/setup/BorderManager.h"
#include "match3/board/setup/Match3BoardRenderer.h"
#include "match3/board/setup/PieceSpawn.h"
#include "match3/board/TextOf.h"
#include "match3/board/tiles/Blocker.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/board/View.h"
#include "match3/engine/matches/MatchRuleBase.h"
#include "match3/engine/spawn/TileSpawnerBehaviour.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"

namespace game {

// ---- The cell's set-up and end

void Match3BoardPiece::OnCreate() {
    if (!pieceSpawn) pieceSpawn = &Host().Add<PieceSpawn>();
}

void Match3BoardPiece::OnEnable() {
    matches = MatchRuleBase::OnMatchRuleRaised.Subscribe(this, &Match3BoardPiece::HandleOnMatchRuleRaised);
}

void Match3BoardPiece::OnDestroy() {
    Match3BoardElement::OnDestroy();
    IsTileSpawner(false);
}

void Match3BoardPiece::InitComponent(bool forceInit) {
    Match3BoardElement::InitComponent(forceInit);
    IsTileSpawner(isTileSpawner && !isEmpty);
    boardPosition = game::BoardCoord::None();

    // A cell whose object stands below a board belongs to that board, whichever one is in play.
    BoardRenderer = Host().FindAbove<Match3BoardRenderer>();
    if (auto* current = Match3BoardGameLogic::CurrentBoard(); current && !BoardRenderer)
        BoardRenderer = current->BoardRenderer();
    if (BoardRenderer) Host().Parent(&BoardRenderer->Host());
    if (blocker) blocker->Init();

    tileSpawner = Host().Find<TileSpawnerBehaviour>();
    if (isTileSpawner && !tileSpawner) {
        tileSpawner = &Host().Add<TileSpawnerBehaviour>();
        LogError("[Match3BoardPiece] Board piece " + Host().name +
                 " marked as tile spawner but hasn't tile spawner component. Added once");
    } else if (!isTileSpawner && tileSpawner) {
        Host().DestroyNow(*tileSpawner);
        LogError("[Match3BoardPiece] Board piece " + Host().name +
                 " not marked as tile spawner but has tile spawner component. Removed. Check the prefab");
    }
}

void Match3BoardPiece::InitWith(const Match3BoardPiece* other) {
    if (!other) return;
    allowTileFalling = other->allowTileFalling;
    allowTileDestroy = other->allowTileDestroy;
    autoDetermineLinks = other->autoDetermineLinks;
    Board = other->Board;
    boardPieceType = other->boardPieceType;
    boardPosition = other->boardPosition;
    BoardRenderer = other->BoardRenderer;
    health = other->health;
    viewPrefab = other->viewPrefab;
    initialTileSpawnRule = other->initialTileSpawnRule;
    isEmpty = other->isEmpty;
    IsFloor = other->IsFloor;
    IsTemporaryOrphan = other->IsTemporaryOrphan;
    isTileSpawner = other->isTileSpawner;
    isTileBlocker = other->isTileBlocker;
    links = other->links;
    tile = other->tile;

    TakeOverChildren(other->Host(), Host());
}

// ---- The tile

void Match3BoardPiece::TileRef(DefaultTile* value) { tile = value; }

void Match3BoardPiece::SetTile(DefaultTile* value) {
    tile = value;
    if (!value) return;
    value->BoardPiece(this);
    value->Board = Board;
}

void Match3BoardPiece::Tile(DefaultTile* value) {
    SetTile(value);
    RaiseTileChangedEvent(value);
}

void Match3BoardPiece::RaiseTileChangedEvent(DefaultTile* changed) {
    if (!AvoidRaiseTileChangedEvent) OnTileChanged.Raise(*this, changed);
}

void Match3BoardPiece::MoveTileTo(Match3BoardPiece& destination) {
    if (!tile) return;
    destination.Tile(Tile());
    Tile(nullptr);
}

void Match3BoardPiece::RemoveTile(DefaultTile& destroyed) {
    if (Tile() == &destroyed) Tile(nullptr);
    if (!view || destroyed.TileType != TileType::SPECIAL_BOMB_COLOR) return;
    if (!view->isViewDestroyed) view->DestroyView(false, nullptr);
    RaiseEventTileDestroyed(destroyed);
}

void Match3BoardPiece::ResetTilePosition() {
    if (tile) tile->LocalPosition(LocalPosition());
}

bool Match3BoardPiece::AllowSpawnTile() const {
    return boardPieceType == BoardPieceType::DEFAULT || !tile ||
           (tile->TileType == TileType::NORMAL && tile->health < 2);
}

// A tile that has settled in another cell without leaving this one is no longer this one's.
void Match3BoardPiece::OnLateFrame() {
    if (!tile || tile->BoardPiece() == this) return;
    Tile(nullptr);
    LogIncoherence();
}

void Match3BoardPiece::LogIncoherence() const {
    LogError("[Match3BoardPiece] Tile boardpiece incoherence = " + TextOf(this));
}

// ---- The cell's place

void Match3BoardPiece::LocalPosition(Vector3 value) {
    Host().LocalPosition(value);
    ResetTilePosition();
}

game::BoardCoord Match3BoardPiece::BoardCoord() const { return game::BoardCoord::ParseCoordFromString(Host().name); }

std::string Match3BoardPiece::UnformattedName() const {
    auto name = Host().name;
    if (!game::BoardCoord::IsFormattedName(name)) return name;
    auto prefix = BoardCoord().FormatName("");
    for (auto place = name.find(prefix); place != std::string::npos; place = name.find(prefix))
        name.erase(place, prefix.size());
    return name;
}

std::string Match3BoardPiece::GetFormattedName(int row, int col) const {
    return game::BoardCoord{row, col}.FormatName(Host().name);
}

// ---- Neighbours

void Match3BoardPiece::Link(LinkType type, Match3BoardPiece* piece) { links[static_cast<std::size_t>(type)] = piece; }

bool Match3BoardPiece::IsAdjacentTo(const Match3BoardPiece* other) const {
    if (!other) return false;
    auto away = boardPosition - other->boardPosition;
    return std::abs(away.Row) + std::abs(away.Col) == 1;
}

Match3BoardPiece* Match3BoardPiece::GetLinkPiece(LinkType type, bool applyFilter) const {
    auto [row, column] = boardPosition + linkOffsets[static_cast<std::size_t>(type)];
    if (!Board || row < 0 || column < 0 || row >= Board->numRows || column >= Board->numColumns) return nullptr;
    auto* piece = (*Board)[row, column];
    return piece && applyFilter && !piece->CanBeLink() ? nullptr : piece;
}

Match3BoardPiece* Match3BoardPiece::FindBottom() const {
    auto* below = GetLinkPiece(LinkType::Bottom, false);
    while (below && below->isEmpty && below->allowTileFalling) below = below->GetLinkPiece(LinkType::Bottom, false);
    return below && !below->isEmpty ? below : nullptr;
}

void Match3BoardPiece::UpdateLinks() {
    if (!isEmpty) {
        for (int i = 0; i < static_cast<int>(LinkType::Count); ++i)
            if (auto type = static_cast<LinkType>(i); type != LinkType::Bottom && !Link(type))
                Link(type, ImmediateNeighbor(type));
        if (Bottom()) return;
        Link(LinkType::Bottom, FindBottom());
        if (Bottom()) Bottom()->Link(LinkType::Top, this);
    } else if (!allowTileFalling) {
        if (Top()) Top()->Link(LinkType::Bottom, nullptr);
        if (Bottom()) Bottom()->Link(LinkType::Top, nullptr);
        Link(LinkType::Top, nullptr);
        Link(LinkType::Bottom, nullptr);
    }
}

void Match3BoardPiece::HandleOnMatchRuleRaised(MatchRuleBase& rule, const TileList& tiles) {
    auto isMatched = [&](const Ref<Match3BoardPiece>& link) {
        return link && link->tile && IsAdjacentTo(link.Get()) && std::ranges::find(tiles, link->tile) != tiles.end();
    };
    if (std::ranges::any_of(links, isMatched)) NearbyMatchDetected(rule, tiles);
}

void Match3BoardPiece::NearbyMatchDetected(MatchRuleBase&, const TileList& tiles) {
    if (tile) tile->NearbyMatchDetected(tiles);
}

void Match3BoardPiece::RaiseEventTileDestroyed(DefaultTile& destroyed) {
    OnTileDestroyed.Raise(*this, destroyed);
    OnTileDestroyedNonStatic.Raise(destroyed);
}

void Match3BoardPiece::RaiseEventTileDetached(DefaultTile& detached) { OnTileDetached.Raise(*this, detached); }

// ---- Holes, spawners and walls

void Match3BoardPiece::IsEmpty(bool value) {
    isEmpty = value;
    if (isEmpty) IsTileSpawner(false);
}

void Match3BoardPiece::IsTileSpawner(bool value) {
    isTileSpawner = value;
    if (!Match3BoardGameLogic::IsInstanceValid()) return;
    auto& spawners = Match3BoardGameLogic::Instance()->TileSpawners;
    auto listed = std::ranges::find(spawners, this, [](auto& piece) { return piece.Get(); });
    if (isTileSpawner && listed == spawners.end()) spawners.emplace_back(this);
    else if (!isTileSpawner && listed != spawners.end()) spawners.erase(listed);
}

bool Match3BoardPiece::IsTileBlocker() const { return blocker && blocker->HasWalls(); }

void Match3BoardPiece::ResetBlockersPosition() {
    if (blocker) blocker->ResetPositions();
}

void Match3BoardPiece::ConfigureSpawn() {
    pieceSpawn->ConfigureSpawn(DropperActive, boardPieceType, IsFloor, Bottom(), isTileSpawner);
}

void Match3BoardPiece::CalculateBorder() {
    auto* borders = BoardRenderer ? BoardRenderer->BorderManager.Get() : nullptr;
    if (borders && hasBorder) borders->CalculateBorder(*this);
}

void Match3BoardPiece::TurnOnObjective() {
    if (auto* turner = view ? view->Host().Find<IObjectiveTurner>() : nullptr) turner->TurnOnObjective();
}

void Match3BoardPiece::Lock() {
    Match3BoardElement::Lock();
    if (isTileSpawner && tileSpawner) tileSpawner->Enabled(false);
}

void Match3BoardPiece::Unlock() {
    Match3BoardElement::Unlock();
    if (isTileSpawner && tileSpawner && !IsLocked()) tileSpawner->Enabled(true);
}

}    // namespace game
