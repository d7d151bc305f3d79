#include "Move.h"

#include "app/services/ServiceLocator.h"
#include "engine/base/Clock.h"
#include "engine/motion/Moves.h"
#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/play/MoveController.h"
#include "match3/board/play/MoveDefinition.h"
#include "match3/board/setup/Match3DataLoaderService.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/board/View.h"
#include "match3/engine/matches/StabilityChecker.h"
#include "match3/flow/logic/ControllerManager.h"

namespace game {

// How far the tile ahead has to be beyond the next cell before a resting tile follows it.
static constexpr float leadOfNextTile = 0.3f;

void Move::Init(Component* element, bool forceInit) {
    deltaMoveTime = The<Clock>().Now();
    if (Initialized && !forceInit) return;
    BoardElementComponent::Init(element, forceInit);
    IsMoving = false;
    tile = dynamic_cast<DefaultTile*>(element);
    if (auto* loader = moveDefinition ? nullptr : FindService<Match3DataLoaderService>())
        moveDefinition = loader->defaultMoveDefinition;
    if (!moveDefinition) LogError("[Move] Move Component wrong configuration. Empty move definition");
}

const MoveDefinition& Move::Definition() const { return moveDefinition ? *moveDefinition : The<MoveDefinition>(); }

void Move::RemoveComponent() {
    if (auto* controller = FindController<MoveController>()) controller->RemoveMove(*this);
    if (std::exchange(unstableEnabled, false) && StabilityChecker::IsInstanceValid())
        StabilityChecker::Instance()->DecreaseLock(tile.Get());
    Host().Destroy(*this);
}

// ---- Where the tile falls to

static bool IsFree(const Match3BoardPiece& piece) {
    return !piece.Tile() && !piece.IsEmpty() && piece.allowTileFalling && !piece.IsLocked();
}

static bool WillLeave(const DefaultTile* tile) { return tile && (tile->IsMoveEnabled() || tile->isBeingDestroyed); }

// Whether something above will fill the cell, also through portals. Those may form a ring, so the way has a limit.
static bool IsFedFromAbove(const Match3BoardPiece& target) {
    auto* above = target.GetLinkPiece(LinkType::Top, false);
    if (above && WillLeave(above->Tile())) return true;
    int cells = target.Board->numRows * target.Board->numColumns;
    for (auto* piece = &target; piece && cells > 0; --cells) {
        if (piece->Tile() ? WillLeave(piece->Tile()) : piece->IsTileSpawner()) return true;
        if (piece->Tile() || !piece->allowTileFalling) return false;
        auto* entrance = piece->portalFromBoardPiece.Get();
        piece = entrance ? entrance : piece->GetLinkPiece(LinkType::Top, false);
    }
    return false;
}

DefaultTile* Move::GetBottomTileInMovement() const {
    auto [row, column] = tile->BoardPiece()->boardPosition;
    auto& board = *tile->BoardPiece()->Board;
    while (++row <= board.BottomRow()) {
        auto* piece = board[row, column];
        if (piece && piece->Tile() && piece->Tile()->IsMoving()) return piece->Tile();
    }
    return nullptr;
}

bool Move::CanFall(const Match3BoardPiece& from) const {
    auto* below = from.Bottom();
    if (!below || !IsFree(*below)) return false;
    if (from.portalToBoardPiece && StabilityChecker::Instance()->IsOverdue()) return false;
    auto* ahead = isFalling ? nullptr : GetBottomTileInMovement();
    return !ahead || ahead->LocalPosition().y < below->LocalPosition().y - leadOfNextTile;
}

bool Move::CanSlide(const Match3BoardPiece& from, const Match3BoardPiece& to, bool justSimulate) const {
    if (!IsFree(to) || to.IsTileSpawner()) return false;
    auto* below = from.Bottom();
    auto* support = below && !below->IsLocked() ? below->Tile() : nullptr;
    bool isSupportMoving =
        support && support->movement && (support->movement->IsMoving || support->movement->isFalling);
    return (justSimulate || !isSupportMoving) && !IsFedFromAbove(to);
}

bool Move::CheckMovement(FallDirection& fallDir, bool justSimulate) {
    fallDir = FallDirection::Down;
    auto* piece = tile ? tile->BoardPiece() : nullptr;
    Match3BoardPiece* next = nullptr;
    if (piece && piece->Tile() == tile.Get() && Actived && !tile->isTileSwitching && !piece->IsLocked()) {
        auto slidesTo = [&](Match3BoardPiece* to) { return to && CanSlide(*piece, *to, justSimulate); };
        if (CanFall(*piece)) next = piece->Bottom();
        else if (slidesTo(piece->BottomRight())) next = piece->BottomRight(), fallDir = FallDirection::Right;
        else if (slidesTo(piece->BottomLeft())) next = piece->BottomLeft(), fallDir = FallDirection::Left;
    }
    if (justSimulate) return next;
    if (next) MoveTile(*next);
    else MoveVel = FallCurveTime = 0;
    return next;
}

// ---- The fall itself

void Move::MoveTile(Match3BoardPiece& dest) {
    tile->BoardPiece()->MoveTileTo(dest);
    if (!tile || !tile->BoardPiece()) return;    // a listener has removed the tile
    isFalling = true;
    if (!IsMoving) RaiseOnStartMove();
}

void Move::RaiseOnStartMove() {
    FallCurveTime = 0;
    deltaMoveTime = The<Clock>().Now();
    isFalling = IsMoving = true;
    if (!std::exchange(unstableEnabled, true)) StabilityChecker::Instance()->IncreaseLock(tile.Get());
}

// A tile that is being swapped doesn't fall: the swap's animation moves it.
void Move::ExecuteMove() {
    if (!Actived || !tile || !tile->BoardPiece() || tile->isTileSwitching) return;
    FallDirection direction;
    if (!IsMoving) CheckMovement(direction, false);
    if (IsMoving && tile->LocalPosition() != tile->BoardPiece()->LocalPosition()) return MoveToDestination();
    IsMoving = false;
    if (std::exchange(isFalling, false)) TileStoppedMoving();
}

// The speed at which a fall begins. A new tile that follows a fast one begins nearly as fast, but only once.
float Move::FirstVelocity() {
    bool mayFollow = tile->IsJustSpawned && !acquiredDifferentInitialVelocity;
    auto* ahead = mayFollow ? GetBottomTileInMovement() : nullptr;
    if (!ahead) return Definition().initialVel;
    acquiredDifferentInitialVelocity = true;
    return std::max(ahead->movement->MoveVel - 1, Definition().initialVel);
}

void Move::MoveToDestination() {
    if (MoveVel <= 0) initialVel = FirstVelocity();
    auto& curve = Definition().fallCurve;
    float length = Definition().accelerationFallTime;
    float part = curve.keys.empty() ? 1 : curve.At(length > 0 ? FallCurveTime / length : 1);
    MoveVel = Mix(initialVel, Definition().maxVel, part);
    float delta = The<Clock>().Delta();
    FallCurveTime += delta;

    auto way = tile->BoardPiece()->LocalPosition() - tile->LocalPosition();
    float step = std::min(MoveVel * delta, 1.0f);    // at most one cell in a frame
    tile->LocalPosition(tile->LocalPosition() + way.Unit() * step);
    FallDirection direction;
    if (step >= way.Length() && !CheckMovement(direction, false)) tile->BoardPiece()->ResetTilePosition();
}

void Move::ApplyTileBounceEffect(View& view) {
    auto& shown = view.Host();
    auto rest = shown.LocalPosition();
    bouncing = MoveLocal(shown, rest + Vector3{0, Definition().fallBouncePower, 0}, Definition().fallBounceStiffness)
                   .Ease(Ease::OutExpo)
                   .OnComplete([&shown, rest] { shown.LocalPosition(rest); });
}

void Move::TileStoppedMoving() {
    // A tile that a blast is pushing doesn't bounce: it comes back by itself.
    if (Definition().bounce && tile->view && !tile->view->ShockWaveTween.IsRunning() && !bouncing.IsRunning()) {
        tile->view->ComeToRest();
        ApplyTileBounceEffect(*tile->view);
    }
    tile->IsJustSpawned = acquiredDifferentInitialVelocity = false;
    MoveVel = 0;
    deltaMoveTime += The<Clock>().Now();
    tile->BoardPiece()->ResetTilePosition();
    if (std::exchange(unstableEnabled, false)) StabilityChecker::Instance()->DecreaseLock(tile.Get());
    tile->RaiseEventTileMovingStopped();    // at last: who hears it may remove the tile
}

}    // namespace game
