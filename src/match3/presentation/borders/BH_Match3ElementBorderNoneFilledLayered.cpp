#include "BH_Match3ElementBorderNoneFilledLayered.h"

#include "match3/board/Match3BoardPiece.h"

namespace game {

void BH_Match3ElementBorderNoneFilledLayered::Init(BorderQuadrant quadrant, bool isInnerBorder) {
    BH_Match3ElementBoderNoneFilled::Init(quadrant, isInnerBorder);
    layerDiscovered = boardPiece && boardPiece->backgroundDiscovered;
    UpdateLayer(false);
}

void BH_Match3ElementBorderNoneFilledLayered::Discover() {
    if (!std::exchange(layerDiscovered, true)) UpdateLayer(true);
}

void BH_Match3ElementBorderNoneFilledLayered::UpdateLayer(bool withAnimation) {
    if (!layerDiscovered) return;
    clips.Play(Host().Find<Animator>(), withAnimation);
    OnChangeLayer.Raise(*this);
}

}    // namespace game
