#pragma once

#include "engine/base/Log.h"
#include "match3/board/BoardStart.h"
#include "match3/board/LayeredBoardPiece.h"

namespace game {

// The game's layered cell: ground under grass.
class BH_LayeredBoardPiece : public LayeredBoardPiece {
public:
    bool AllowSpawnTile() const override;

    Template layerViewGrassCenter;    // its view, unless it has one of its own by viewPrefab

    void OnCreate() override {
        LayeredBoardPiece::OnCreate();
        start.Await(*this);
    }
    void OnStart() override;

protected:
    bool CostsLayer(const DefaultTile& destroyed) const override;
    void LogIncoherence() const override { LogWarning("[BH_LayeredBoardPiece] Tile boardpiece incoherence"); }

private:
    BoardStart start;
};

}    // namespace game
