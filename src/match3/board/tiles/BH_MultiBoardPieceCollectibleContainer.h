#pragma once

#include "match3/board/tiles/BH_MultiBoardPieceLayeredTile.h"

namespace game {

// A tray over several cells that gives away one collectible at each hit, the last one included.
class BH_MultiBoardPieceCollectibleContainer : public BH_MultiBoardPieceLayeredTile {
public:
    void InitComponent(bool forceInit) override;
    void RestoreTileState() override;

protected:
    void OnStartGame() override {}
    void EndDestroy() override;
    void SetupMasterTile(const BH_MultiBoardPiecesScheme& scheme) override;
    void PlayHitFX() override;

private:
    Vector3 currentLayerPosition;    // in the world: where the collectible lies that the latest hit frees
};

}    // namespace game
