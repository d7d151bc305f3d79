#pragma once

#include "match3/board/tiles/DestructibleComboTile.h"

namespace game {

// Clears a square around itself.
class BombTile : public DestructibleComboTile {
public:
    int expansiveRadiusArea = 1;

    static Members Fields(auto list) {
        return Extend<DestructibleComboTile>(list, Field("expansiveRadiusArea", &BombTile::expansiveRadiusArea));
    }

protected:
    void PlayDestructionEffect(AbstractEffect& effect, Callback endCallback) override;
};

}    // namespace game
