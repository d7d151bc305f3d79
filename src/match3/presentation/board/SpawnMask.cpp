#include "SpawnMask.h"

#include "engine/drawing/SpriteRenderer.h"
#include "match3/board/tiles/DefaultTile.h"

namespace game {

void SpawnMask::OnEnable() {
    arrivals = DefaultTile::OnAnyTileAttachedToBoard.Subscribe([this](DefaultTile& tile) {
        auto distance = tile.LocalPosition() - Host().LocalPosition();
        bool isHere = std::abs(distance.x) < 0.5f && std::abs(distance.y) < 0.5f;
        if (isHere && tile.Host().Parent() == Host().Parent()) StartRoutine(Reveal(&tile));
    });
}

// On the way over its lower edge.
Routine SpawnMask::Reveal(Ref<DefaultTile> tile) {
    for (float seen = 0; seen < 1; co_await NextFrame{}) {
        if (!tile) co_return;
        float depth = Host().LocalPosition().y - tile->LocalPosition().y;
        seen = std::clamp(depth * 2 - 0.5f, 0.0f, 1.0f);
        for (auto* picture : tile->Host().FindAllBelow<SpriteRenderer>()) picture->colour.a = seen;
    }
}

}    // namespace game
