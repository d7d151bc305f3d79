#include "BH_LayeredRandomIce.h"

#include "engine/base/Process.h"
#include "engine/base/Random.h"
#include "engine/drawing/SpriteRenderer.h"
#include "match3/board/BoardData.h"
#include "match3/board/setup/BoardDataProvider.h"

namespace game {

BH_LayeredRandomIce::BH_LayeredRandomIce(const BH_LayeredRandomIce&) = default;

void BH_LayeredRandomIce::OnStart() {
    auto isSpawned = [this](const PrefabIceNode& node) {
        return std::ranges::any_of(Board->Provider->tilesData, [&](const LevelTilesData& row) {
            return row.tile->TileType == game::TileType::NORMAL && row.tile->color == node.tileColor &&
                   row.probability > 0;
        });
    };
    std::erase_if(prefabsForLiberation, std::not_fn(isSpawned));
    if (prefabsForLiberation.empty()) return;
    auto& node = prefabsForLiberation[The<Random>().Range(0, static_cast<int>(prefabsForLiberation.size()))];
    tilePrefabAfterLiberation = node.prefab;
    if (defaultSprite) defaultSprite->sprite = node.sprite;
}

}    // namespace game
