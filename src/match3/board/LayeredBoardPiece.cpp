#include "LayeredBoardPiece.h"

#include "engine/base/Enumeration.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/board/View.h"

namespace game {

// ---- What takes a layer off

bool LayeredBoardPiece::CostsLayer(const DefaultTile& destroyed) const {
    return !NameOf(destroyed.TileType).contains("LAYERED_CHAIN");
}

void LayeredBoardPiece::RaiseEventTileDestroyed(DefaultTile& destroyed) {
    Match3BoardPiece::RaiseEventTileDestroyed(destroyed);
    if (DestroyLayerOnDestroyTile && CostsLayer(destroyed)) DestroyCurrentLayer();
}

void LayeredBoardPiece::RaiseEventTileDetached(DefaultTile& detached) {
    Match3BoardPiece::RaiseEventTileDetached(detached);
    if (DestroyLayerOnDetachTile) DestroyCurrentLayer();
}

void LayeredBoardPiece::NearbyMatchDetected(MatchRuleBase& rule, const TileList& tiles) {
    if (!DestroyLayerOnNearbyMatch) return Match3BoardPiece::NearbyMatchDetected(rule, tiles);
    bool hasColor = !tiles.empty() && tiles.front() && tiles.front()->color == LayerColor;
    if (!CheckColorOnDestroy || hasColor) DestroyCurrentLayer();
}

void LayeredBoardPiece::InitWith(const Match3BoardPiece* other) {
    Match3BoardPiece::InitWith(other);
    auto* layered = dynamic_cast<const LayeredBoardPiece*>(other);
    if (!layered) return;
    DestroyLayerOnDestroyTile = layered->DestroyLayerOnDestroyTile;
    DestroyLayerOnDetachTile = layered->DestroyLayerOnDetachTile;
    DestroyLayerOnNearbyMatch = layered->DestroyLayerOnNearbyMatch;
}

// ---- How a layer goes, or the whole cell

void LayeredBoardPiece::DestroyCurrentLayer() {
    if (health <= 1 || isBeingDestroyed) return;
    Destroy(this, false, true, nullptr);
    Release();
    NotifyLayerDestroyed();
}

void LayeredBoardPiece::Destroy(int damage, Component* source, bool forceDestroy, bool useEffect,
                                Callback onFinishHit) {
    if (!CanBeDestroyed(source) || (!isDestructible && !forceDestroy)) return;
    Retain(this);
    sourceDestroy = source;
    DamageElement(damage);
    if (health > 0) ElementHit(std::move(onFinishHit));
    else PieceDestroy(useEffect, std::move(onFinishHit));
}

void LayeredBoardPiece::PieceDestroy(bool useEffect, Callback onFinishDestroy) {
    isBeingDestroyed = true;
    TakeStabilityLock();
    OnStartElementDestroy.Raise(*this);
    LinkElementDestroyedCallbacks(std::move(onFinishDestroy));
    if (auto* effect = useEffect && destroyEffectPrefab ? InstanceDestructionEffect(*this) : nullptr)
        PlayDestructionEffect(*effect, nullptr);
    if (!view) return EndDestroy();
    view->DestroyView(useEffect, [self = Ref(this)](View&) {
        if (self) self->EndDestroy();
    });
}

}    // namespace game
