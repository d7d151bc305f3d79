#pragma once

#include "match3/presentation/views/BH_TileView.h"

namespace game {

// The blast of two colour bombs. It lies along the two cells that they have left.
class BH_2XRainbowTileView : public BH_TileView {
public:
    BH_2XRainbowTileView() { finishDestructionOverride = true; }

protected:
    void PlayDestruction(bool useEffect) override;

private:
    bool LiesAcross() const;
};

}    // namespace game
