#include "BH_TileBlockerEndEffect.h"

#include "app/sound/ISoundEventListener.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/motion/Tween.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/presentation/effects/AbstractDestroyElementEffect.h"

namespace game {

static constexpr double secondsOfFading = 5;

void BH_TileBlockerEndEffect::Execute(Match3BoardElement* elementPosition, Callback onFinish) {
    PostSound(effectSound);
    BoardElement = elementPosition;
    OnFinishEffect = std::move(onFinish);
    StartRoutine(Fade());
}

// The fading ends early if the tile goes meanwhile.
Routine BH_TileBlockerEndEffect::Fade() {
    auto* tile = TileOn(BoardElement.Get());
    if (auto* picture = tile ? tile->Host().FindBelow<SpriteRenderer>() : nullptr) {
        auto setAlpha = [picture](float alpha) { picture->colour.a = alpha; };
        Tween fade = Change(picture->colour.a, 0, secondsOfFading, setAlpha).Target(*picture);
        while (fade.IsRunning()) co_await NextFrame{};
    }
    RaiseOnEffectEnd();
}

}    // namespace game
