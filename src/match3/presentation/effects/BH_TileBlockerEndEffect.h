#pragma once

#include "match3/presentation/effects/AbstractEffect.h"

namespace game {

// Fades out the tile on the cell where it is set off. Neither the board nor the end of the level waits for it.
class BH_TileBlockerEndEffect : public AbstractEffect {
public:
    void Execute(Match3BoardElement* elementPosition, Callback onFinish) override;

private:
    Routine Fade();
};

}    // namespace game
