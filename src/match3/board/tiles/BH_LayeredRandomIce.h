#pragma once

#include "match3/board/tiles/BH_LayeredTile.h"

#include <vector>

namespace engine {
class SpriteRenderer;
}

namespace game {

// A tile that the ice may hold, and the picture that the ice has then.
struct PrefabIceNode {
    Template prefab;
    SpriteReference sprite;
    TileColorType tileColor = TileColorType::None;
};

// Ice over a tile of any colour that the level spawns.
class BH_LayeredRandomIce : public BH_LayeredTile {
public:
    std::vector<PrefabIceNode> prefabsForLiberation;
    Ref<SpriteRenderer> defaultSprite;

    void OnStart() override { ChooseTile(); }

protected:
    void OnStartGame() override;

private:
    void ChooseTile();    // only the first call has an effect

    bool hasChosen = false;
};

}    // namespace game
