#include "MovableTile.h"

#include "engine/base/Strings.h"
#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/setup/BoardDataProvider.h"
#include "match3/board/TextOf.h"
#include "match3/board/tiles/DestructibleComboTile.h"
#include "match3/board/View.h"
#include "match3/presentation/effects/movement/AbstractMovementEffect.h"

namespace game {

void MovableTile::OnCreate() {
    DefaultTile::OnCreate();
    CanBeExecute = true;
}

// ---- What sets the tile off

bool MovableTile::CanBeDestroyed(const Component* source) const {
    return !isBeingDestroyed && (!owner || owner.Get() == source) && !sourceMovement;
}

bool MovableTile::CanMoveAt(const Match3BoardPiece* target) const { return CanSwitchTo(*this, target); }

void MovableTile::RaiseEventTileTap() {
    if (CanExecuteEffect()) Move(this, true);
    DefaultTile::RaiseEventTileTap();
}

void MovableTile::RaiseEventSwitchSuccess(DefaultTile* other) {
    bool isSameKind = other && other->TileType == TileType;
    bool isPlayersSwap = tileMovedByUser || tileMovedDueToUsersAction;
    if (destroyOnSwitch && !isSameKind && !isBeingDestroyed && !owner && isPlayersSwap) Move(this, true);
}

// ---- The tile's movement and end

void MovableTile::Begin(Callback onFinish) {
    TakeStabilityLock();
    OnStartElementDestroy.Raise(*this);
    LinkElementDestroyedCallbacks(std::move(onFinish));
}

AbstractMovementEffect* MovableTile::InstanceMovementEffect() const {
    auto* effect = Board->Provider->GetEffect<AbstractMovementEffect>(movementEffectPrefab);
    if (!effect) return nullptr;
    effect->Host().Position(WorldPosition());
    effect->Init({});
    return effect;
}

void MovableTile::Move(Component* source, bool useEffect, Callback onFinish) {
    if (!std::exchange(CanBeExecute, true)) return;    // false drops this one request
    if (IsMoving())
        return LogError(Format("trying to move a tile, {0}, what is being moved for: {1}", TextOf(this),
                               TextOf(sourceDestroy.Get())));
    sourceMovement = source;
    Retain(this);
    IsMoving(true);
    Begin(std::move(onFinish));

    auto* effect = useEffect ? InstanceMovementEffect() : nullptr;
    if (!effect) return EndDestroy();
    effect->Execute(BoardPiece(), [self = Ref(this), useEffect] {
        if (!self) return;
        self->EndDestroy();
        if (self && self->view && self->destroyOnTap) self->view->DestroyView(useEffect, nullptr);
    });
}

void MovableTile::ElementDestroy(bool useEffect, Callback onFinishDestroy, bool) {
    isBeingDestroyed = true;
    Begin(std::move(onFinishDestroy));
    if (auto* effect = useEffect ? InstanceMovementEffect() : nullptr) effect->Execute(BoardPiece(), nullptr);
    if (!view) return EndDestroy();
    view->DestroyView(useEffect, [self = Ref(this)](View&) {
        if (self) self->EndDestroy();
    });
}

}    // namespace game
