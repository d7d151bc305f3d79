#include "TileMovementService.h"

#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/engine/matches/AbstractMatchesFinder.h"
#include "match3/engine/matches/MatchRuleBase.h"
#include "match3/engine/matches/StabilityChecker.h"
#include "match3/presentation/board/BoardAnimations.h"

namespace game {

TileMovementService::TileMovementService(const TileMovementService&) = default;

void TileMovementService::OnCreate() { BoardAnimations = Host().Find<game::BoardAnimations>(); }

void TileMovementService::Init(AbstractMatchesFinder* finder, BoardData*) {
    matchesFinder = finder;
    if (finder) finder->Init();
}

bool TileMovementService::CanTapTile(const DefaultTile* tile) const {
    return tile && !tile->IsLocked() && tile->AllowToMove && !tile->isTileSwitching;
}

static LinkType LinkTowards(TileMoveDirection direction) {
    switch (direction) {
    case TileMoveDirection::Left: return LinkType::Left;
    case TileMoveDirection::Up: return LinkType::Top;
    case TileMoveDirection::Right: return LinkType::Right;
    default: return LinkType::Bottom;
    }
}

void TileMovementService::TryToMoveTileFromInput(DefaultTile* tile, TileMoveDirection moveDirection) {
    auto* src = tile ? tile->BoardPiece() : nullptr;
    auto* dst = src ? src->ImmediateNeighbor(LinkTowards(moveDirection)) : nullptr;
    if (!dst || !dst->Tile() || !tile->CanMoveAt(dst) || !dst->Tile()->CanMoveAt(src) || !matchesFinder) return;

    auto& board = *src->Board;
    board.SwitchTiles(*src, *dst, false);
    auto& matches = matchesFinder->FindMatchesFromTiles({tile, src->Tile()}, false);
    bool isMatch =
        std::ranges::any_of(matches, [&](auto& match) { return match.Contains(tile) || match.Contains(src->Tile()); });
    board.SwitchTiles(*src, *dst, false);
    if (isMatch) Switch(*src, *dst, 1);
}

void TileMovementService::DoBalloonForceMoveTile(Match3BoardPiece& src, Match3BoardPiece& dst, float coefficient) {
    if (src.Tile() && src.Tile()->CanMoveAt(&dst)) Switch(src, dst, coefficient);
}

void TileMovementService::Switch(Match3BoardPiece& src, Match3BoardPiece& dst, float coefficient) {
    src.Board->SwitchTiles(src, dst, false);
    OnUserStartedTilesSwitch.Raise(*dst.Tile(), src.Tile());
    StabilityChecker::Instance()->IncreaseLock(this);
    BoardAnimations->SwitchTilesFromSuccess(
        src, dst, true, coefficient,
        [this](Match3BoardPiece& from, Match3BoardPiece& to, bool) { SwitchEndsOk(from, to); });
}

void TileMovementService::SwitchEndsOk(Match3BoardPiece& src, Match3BoardPiece& dst) {
    DestroyLastFoundMatches(true, true);
    if (src.Tile()) src.Tile()->RaiseEventSwitchSuccess(dst.Tile());
    if (dst.Tile()) dst.Tile()->RaiseEventSwitchSuccess(src.Tile());
    OnCountNewMovement.Raise();
    StabilityChecker::Instance()->DecreaseLock(this);
}

bool TileMovementService::DestroyLastFoundMatches(bool activelyFindMatches, bool considerCombinationOfTriggers) {
    bool found =
        matchesFinder && (activelyFindMatches ? matchesFinder->FindMatches(true) : matchesFinder->HasFoundMatches());
    if (found) matchesFinder->DestroyAllMatches(considerCombinationOfTriggers);
    else StabilityChecker::Instance()->RaiseOnNotMatchesFound();
    return found;
}

void TileMovementService::OnTileMovingChanged(DefaultTile&) {}

}    // namespace game
