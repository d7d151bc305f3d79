#include "BombTile.h"

#include "match3/presentation/effects/shapes/SquareDestroyElementEffect.h"

namespace game {

void BombTile::PlayDestructionEffect(AbstractEffect& effect, Callback endCallback) {
    if (auto* square = dynamic_cast<SquareDestroyElementEffect*>(&effect)) square->affectedRatio = expansiveRadiusArea;
    DestructibleComboTile::PlayDestructionEffect(effect, std::move(endCallback));
}

}    // namespace game
