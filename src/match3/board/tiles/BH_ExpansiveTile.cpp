#include "BH_ExpansiveTile.h"

#include "engine/drawing/Particles.h"
#include "engine/drawing/SpriteRenderer.h"

namespace game {

void BH_ExpansiveTile::SetTileSprite(const Sprite* sprite) {
    if (tileSprite) tileSprite->sprite = sprite;
}

}    // namespace game
