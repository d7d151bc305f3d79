#include "DefaultTile.h"

#include "engine/drawing/SpriteRenderer.h"
#include "match3/board/BoardData.h"
#include "match3/board/expansion/BH_TileExpansionController.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/play/Move.h"
#include "match3/board/setup/BoardDataProvider.h"
#include "match3/board/View.h"
#include "match3/engine/board/BoardShuffleController.h"
#include "match3/engine/matches/MatchRuleBase.h"
#include "match3/flow/logic/ControllerManager.h"
#include "match3/presentation/camera/CameraSize.h"
#include "match3/presentation/effects/AbstractDestroyElementEffect.h"

namespace game {

// ---- The tile's set-up and end

void DefaultTile::OnCreate() {
    if (!view) view = Host().FindBelow<View>();
    AllowToMove = true;
}

void DefaultTile::InitComponent(bool forceInit) {
    if (Initialized && !forceInit) return;
    ResetMatchCountDirections();
    matchesFromTile.clear();
    Match3BoardElement::InitComponent(forceInit);
    tileMovedDueToUsersAction = false;
}

// Tall boards show only the rows in play, and those that may scroll in next.
void DefaultTile::OnEnable() {
    scrolling += BoardData::OnBottomRowChanged.Subscribe([this] { ShowDownTo(1); });
    scrolling += CameraSize::OnFinishCameraScroll.Subscribe([this] { ShowDownTo(2); });
}

void DefaultTile::ShowDownTo(int rowsBelowBottom) {
    if (!view) return;
    view->Enable(!boardPiece || !Board || boardPiece->boardPosition.Row <= Board->BottomRow() + rowsBelowBottom);
}

void DefaultTile::OnDestroy() {
    Match3BoardElement::OnDestroy();
    for (auto& piece : std::exchange(lockedPieces, {}))
        if (piece && piece->IsWorking()) piece->Unlock();    // unless the board goes as well
}

void DefaultTile::BoardPiece(Match3BoardPiece* value) {
    if (value == boardPiece.Get()) return;
    OnBoardPieceWillChange.Raise(*this);
    boardPiece = value;
    OnBoardPieceChanged.Raise(*this);
}

// ---- What the tile may do

bool DefaultTile::ActiveForMatch() const {
    return Match3BoardElement::ActiveForMatch() && !isTileSwitching && !isTileCombining &&
           !(movement && (movement->IsMoving || movement->isFalling));
}

bool DefaultTile::CanBeMovedByUser() const {
    if (!canBeMovedByUser || IsEnabled()) return canBeMovedByUser;
    auto* shuffle = FindController<BoardShuffleController>();
    return shuffle && shuffle->IsBoardReshuffling;
}

bool DefaultTile::CanMoveAt(const Match3BoardPiece* target) const {
    return target && !target->owner && ActiveForMatch() && CanBeMovedByUser() && !owner;
}

bool DefaultTile::HasPendingAction() const { return IsMoving() || isBeingDestroyed || owner || IsLocked(); }

bool DefaultTile::IsCoveredByGround() const { return dynamic_cast<BH_TileExpansionController*>(sourceDestroy.Get()); }

bool DefaultTile::IsMoving() const { return movement && movement->IsMoving; }
void DefaultTile::IsMoving(bool value) {
    if (movement) movement->IsMoving = value;
}
bool DefaultTile::IsMoveEnabled() const { return movement && movement->Actived; }
void DefaultTile::IsMoveEnabled(bool value) {
    if (movement) movement->Actived = value;
}

void DefaultTile::Lock() {
    Match3BoardElement::Lock();
    lockedPieces.push_back(boardPiece);
    if (boardPiece) boardPiece->Lock();
}

void DefaultTile::Unlock() {
    Match3BoardElement::Unlock();
    if (lockedPieces.empty()) return;
    auto piece = std::move(lockedPieces.back());
    lockedPieces.pop_back();
    if (piece) piece->Unlock();
}

// ---- What happens to the tile

void DefaultTile::RaiseEventTileTap() {
    OnTileTap.Raise(*this);
    Select(!IsSelected());
}

void DefaultTile::NearbyMatchDetected(const TileList& tiles) {
    if (isBeingDestroyed || !isDestructibleWithNearbyMatches) return;
    if (checkColorOnNearbyMatches && (tiles.empty() || !tiles.front() || tiles.front()->color != color)) return;
    DestroyTile(this, true);
}

bool DefaultTile::PreDestroy() {
    if (boardPiece) boardPiece->RaiseEventTileDestroyed(*this);
    return true;
}

bool DefaultTile::PreDestroyGameTile(bool raisesPreDestroyed) {
    if (boardPiece && !boardPiece->allowTileDestroy) {
        boardPiece->RaiseEventTileDestroyCancelled(*this);
        return false;
    }
    isBeingDestroyed = true;
    canBeMovedByUser = false;
    IsMoveEnabled(false);
    AllowToMove = false;
    if (raisesPreDestroyed) OnAnyElementPreDestroyed.Raise(*this);
    return DefaultTile::PreDestroy();
}

AbstractEffect* DefaultTile::InstanceDestructionEffect(Match3BoardElement& at) {
    if (!Board || !Board->Provider) return nullptr;
    auto* effect = Board->Provider->GetEffect<AbstractDestroyElementEffect>(destroyEffectPrefab);
    if (effect) effect->Host().Position(at.Host().Position());
    return effect;
}

void DefaultTile::PlayDestructionEffect(AbstractEffect& effect, Callback endCallback) {
    effect.Init({});
    effect.Execute(BoardPiece(), std::move(endCallback));
}

void DefaultTile::EndDestroy() {
    Ref self = this;
    if (boardPiece) boardPiece->RemoveTile(*this);
    Match3BoardElement::EndDestroy();
    if (!self) return;
    if (view) {
        KillTweensOf(view->Host());
        if (view->spriteRenderer) KillTweensOf(view->spriteRenderer->Host());
    }
    Host().Destroy();
}

void DefaultTile::RemoveComponents() {
    if (movement) movement->RemoveComponent();
}

}    // namespace game
