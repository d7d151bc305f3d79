#pragma once

#include "match3/board/Match3BoardPiece.h"

namespace game {

// A cell under layers, which go one by one: its health is their number and one for the bare ground.
class LayeredBoardPiece : public Match3BoardPiece {
public:
    static inline Event<LayeredBoardPiece&, int> OnBoardPieceLayerDestroyed;    // with the health left: 1 is bare

    virtual void DestroyCurrentLayer();                            // not on bare ground, nor while a layer is going
    void ElementIsAffectedByEffect() { DestroyCurrentLayer(); }    // a special tile has hit it

    // With more damage than layers the whole cell goes.
    using Match3BoardPiece::Destroy;
    void Destroy(int damage, Component* source, bool forceDestroy, bool useEffect, Callback onFinishHit);
    virtual void Destroy(Component* source, bool forceDestroy, bool useEffect, Callback onFinishHit) {
        Destroy(1, source, forceDestroy, useEffect, std::move(onFinishHit));
    }

    bool CanBeDestroyed(const Component*) const override { return !isBeingDestroyed && !sourceDestroy; }
    void RaiseEventTileDestroyed(DefaultTile& destroyed) override;
    void RaiseEventTileDetached(DefaultTile& detached) override;
    void NearbyMatchDetected(MatchRuleBase& rule, const TileList& tiles) override;
    void InitWith(const Match3BoardPiece* other) override;

    // What takes a layer off.
    bool DestroyLayerOnDestroyTile = true;
    bool DestroyLayerOnDetachTile = false;
    bool DestroyLayerOnNearbyMatch = false;    // the cell's tile then doesn't hear of the match
    bool CheckColorOnDestroy = false;          // a nearby match has to be of LayerColor
    TileColorType LayerColor = TileColorType::None;

    static Members Fields(auto list) {
        using T = LayeredBoardPiece;
        return Extend<Match3BoardPiece>(list, Field("CheckColorOnDestroy", &T::CheckColorOnDestroy),
                                        Field("LayerColor", &T::LayerColor),
                                        Field("DestroyLayerOnDestroyTile", &T::DestroyLayerOnDestroyTile),
                                        Field("DestroyLayerOnDetachTile", &T::DestroyLayerOnDetachTile),
                                        Field("DestroyLayerOnNearbyMatch", &T::DestroyLayerOnNearbyMatch));
    }

protected:
    virtual bool CostsLayer(const DefaultTile& destroyed) const;    // chained tiles never do
    void NotifyLayerDestroyed() { OnBoardPieceLayerDestroyed.Raise(*this, health); }

private:
    void PieceDestroy(bool useEffect, Callback onFinishDestroy);
};

}    // namespace game
