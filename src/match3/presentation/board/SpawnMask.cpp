#include "SpawnMask.h"

#include "engine/drawing/SpriteRenderer.h"
#include "match3/board/play/Move.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/engine/spawn/TileSpawnerBehaviour.h"

namespace game {

void SpawnMask::OnEnable() {
    arrivals = TileSpawnerBehaviour::OnSpawnTile.Subscribe([this](DefaultTile& tile) {
        auto distance = tile.LocalPosition() - Host().LocalPosition();
        bool isHere = std::abs(distance.x) < 0.5f && std::abs(distance.y) < 0.5f;
        if (isHere && tile.Host().Find<game::Move>() && tile.Host().Parent() == Host().Parent())
            StartRoutine(Reveal(&tile));
    });
}

// Shows only the part of the tile that lies below the edge; without an edge, all of it.
static void ShowBelow(const DefaultTile& tile, std::optional<Vector3> edge) {
    for (auto* picture : tile.Host().FindAllBelow<SpriteRenderer>(Include::All)) {
        float height = picture->DrawnSize().y;
        float seen = edge && height > 0 ? picture->Host().ToWorld().Inverse().Point(*edge).y / height + 0.5f : 1;
        picture->part.size.y = std::clamp(seen, 0.0f, 1.0f);
    }
}

// Masks the tile until it has reached the cell below the mask. From there a portal may take it anywhere.
Routine SpawnMask::Reveal(Ref<DefaultTile> tile) {
    float cell = Host().LocalPosition().y - 1;
    do {
        ShowBelow(*tile, Host().ToWorld().Point({0, -0.5f, 0}));
        co_await NextFrame{};
    } while (tile && tile->IsMoving() && tile->LocalPosition().y > cell);
    if (tile) ShowBelow(*tile, std::nullopt);
}

}    // namespace game
