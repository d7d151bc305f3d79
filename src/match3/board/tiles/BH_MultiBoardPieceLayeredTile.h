#pragma once

#include "match3/board/MultiBoardPieces.h"
#include "match3/board/tiles/BH_LayeredTile.h"

namespace game {

// One obstacle over a rectangle of cells. The level places its master, the top left cell; when that comes to its cell,
// it fills the others with slaves, which hand every hit on to it.
class BH_MultiBoardPieceLayeredTile : public BH_LayeredTile {
public:
    using BH_LayeredTile::Destroy;
    void InitComponent(bool forceInit) override;
    void Destroy(Component* source, bool forceDestroy, bool useEffect, Callback onFinishHit,
                 bool forceCallOnFinishDestroy) override;
    void NearbyMatchDetected(const TileList& tiles) override;    // costs one point for each cell beside the match
    bool BreaksBesideMatch() const override { return true; }

    BH_MultiBoardPiecesSchemesList* multiBoardPiecesSchemesList = nullptr;
    PiecesDimensions piecesDimensions{};
    std::string hitSound;

    bool isTileMaster = true;
    Ref<BH_MultiBoardPieceLayeredTile> masterTile;    // of a slave

    static Members Fields(auto list) {
        using T = BH_MultiBoardPieceLayeredTile;
        return Extend<BH_LayeredTile>(list, Field("piecesDimensions", &T::piecesDimensions),
                                      Field("hitSound", &T::hitSound));
    }

    void OnDestroy() override;

protected:
    virtual void SetupMasterTile(const BH_MultiBoardPiecesScheme& scheme);
    virtual void PlayHitFX();

private:
    void FillRectangle(int rows, int cols);
    void AddSlave(Match3BoardPiece& piece);
    void DestroySlavesTiles();

    std::vector<Ref<BH_MultiBoardPieceLayeredTile>> multiBoardpieceLayeredTileList;    // the slaves
    bool forceSlaveDestroy = false;                                                    // its master goes
    Connection placing;
};

}    // namespace game
