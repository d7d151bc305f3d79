#include "LayeredTileMovableTile.h"

#include "match3/board/BoardData.h"
#include "match3/board/setup/BoardDataProvider.h"
#include "match3/presentation/effects/AbstractEffect.h"

namespace game {

AbstractEffect* LayeredTileMovableTile::InstanceDestructionEffect(Match3BoardElement& at) {
    auto* effect = Board->Provider->GetEffect<AbstractEffect>(destroyEffectPrefab);
    if (effect) effect->Host().Position(at.Host().Position());
    return effect;
}

}    // namespace game
