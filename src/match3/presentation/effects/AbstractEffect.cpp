#include "AbstractEffect.h"

#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardElement.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/View.h"
#include "match3/flow/logic/ControllerManager.h"
#include "match3/presentation/effects/EffectsController.h"

namespace game {

void AbstractEffect::Init(const TileList&) {
    if (std::exchange(Initialized, true)) return;
    if (!view) view = Host().FindBelow<View>();
    if (view) view->Init(this, false);
}

Match3BoardPiece* AbstractEffect::Origin() const {
    auto* piece = dynamic_cast<Match3BoardPiece*>(BoardElement.Get());
    return piece && piece->Board ? piece : nullptr;
}

void AbstractEffect::PlayViewEffect() {
    if (view) view->DestroyView(true, nullptr);
}

void AbstractEffect::RaiseOnEffectStart() {
    if (auto* controller = FindController<EffectsController>()) controller->AddEffect(*this);
    hold.Take();
}

void AbstractEffect::RaiseOnEffectEnd() {
    if (auto* controller = FindController<EffectsController>()) controller->RemoveEffect(*this);
    if (auto finish = std::exchange(OnFinishEffect, nullptr)) finish();
    Host().Destroy(delayToDestroyEffect);
}

}    // namespace game
