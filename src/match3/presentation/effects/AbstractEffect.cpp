#include "AbstractEffect.h"

#include "match3/board/Match3BoardElement.h"
#include "match3/board/View.h"

namespace game {

AbstractEffect::AbstractEffect(const AbstractEffect&) = default;

void AbstractEffect::Init(const TileList&) {
    if (std::exchange(Initialized, true)) return;
    if (!view) view = Host().FindBelow<View>();
    if (view) view->Init(this, false);
}

void AbstractEffect::RaiseOnEffectEnd() {
    if (auto finish = std::exchange(OnFinishEffect, nullptr)) finish();
    Host().Destroy(delayToDestroyEffect);
}

}    // namespace game
