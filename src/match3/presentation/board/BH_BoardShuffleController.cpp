#include "BH_BoardShuffleController.h"

#include "engine/motion/Moves.h"
#include "match3/board/tiles/DefaultTile.h"

namespace game {

static constexpr double secondsOfNotice = 0.9, secondsOfScaling = 0.5;

static Tween ScaleAll(const TileList& tiles, float scale) {
    Sequence together;
    for (auto& tile : tiles)
        if (tile) together.Insert(0, Scale(tile->Host(), scale, secondsOfScaling).Ease(Ease::OutQuad));
    return together;
}

Routine BH_BoardShuffleController::InCoroutine(TileList shuffles) {
    if (shuffles.empty()) co_return;
    co_await Seconds{secondsOfNotice};
    if (SceneObject* burst = effectReshuffle)
        for (auto& tile : shuffles)
            if (tile) Copy(*burst, tile->WorldPosition());
    for (auto shrinking = ScaleAll(shuffles, 0); shrinking.IsRunning();) co_await NextFrame{};
}

Routine BH_BoardShuffleController::OutCoroutine(TileList shuffles) {
    for (auto growing = ScaleAll(shuffles, 1); growing.IsRunning();) co_await NextFrame{};
}

}    // namespace game
