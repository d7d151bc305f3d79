#pragma once

#include "match3/board/tiles/BH_LayeredTile.h"

namespace engine {
class Particles;
class SpriteRenderer;
}    // namespace engine

namespace game {

// Ground that spreads over the board as long as the player lets it.
class BH_ExpansiveTile : public BH_LayeredTile {
public:
    void SetTileSprite(const Sprite* sprite);    // of the tile that it covers

    Ref<SpriteRenderer> tileSprite;
    Ref<Particles> expansionParticle;
};

}    // namespace game
