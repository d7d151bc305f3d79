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

// What lies below the lower edge is seen.
Routine SpawnMask::Reveal(Ref<DefaultTile> tile) {
    for (bool isInside = false; !isInside; co_await NextFrame{}) {
        if (!tile) co_return;
        isInside = true;
        auto edge = Host().ToWorld().Point({0, -0.5f, 0});
        for (auto* picture : tile->Host().FindAllBelow<SpriteRenderer>()) {
            float height = picture->DrawnSize().y;
            if (height <= 0) continue;
            float seen = picture->Host().ToWorld().Inverse().Point(edge).y / height + 0.5f;
            picture->part.size.y = std::clamp(seen, 0.0f, 1.0f);
            isInside &= seen >= 1;
        }
    }
}

}    // namespace game
