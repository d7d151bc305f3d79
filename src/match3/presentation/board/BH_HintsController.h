#pragma once

#include "data/AssetReferences.h"
#include "match3/engine/board/HintsController.h"

namespace game {

// The game's hints: the tiles of the match glow, and the one to move leans the way it has to go.
class BH_HintsController : public HintsController {
public:
    Template hintHighlight;    // a burst on each tile of the match: it moves with the tile, and takes itself away

    void OnEnable() override { Enable(initialized); }
    void OnDisable() override { Enable(false); }

protected:
    void PlayVisualHint(const PossibleMatchData& move) override;
};

}    // namespace game
