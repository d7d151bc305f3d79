#pragma once

#include "match3/board/TileColorType.h"
#include "match3/presentation/effects/AbstractDestroyElementEffect.h"

namespace game {

// Clears all tiles of one colour.
class DestroyByColorElementEffect : public AbstractDestroyElementEffect {
public:
    virtual void SetDestroyColor(TileColorType color, bool random) {    // at random it chooses one itself
        destroyColor = color;
        randomColor = random;
    }

    TileColorType destroyColor = TileColorType::None;
    bool randomColor = true;
};

}    // namespace game
