#include "BH_2XRainbowTileView.h"

#include "app/sound/ISoundEventListener.h"
#include "engine/motion/Animator.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/presentation/effects/AbstractEffect.h"

namespace game {

bool BH_2XRainbowTileView::LiesAcross() const {
    auto* effect = Host().FindAbove<AbstractEffect>();
    auto* origin = effect ? dynamic_cast<Match3BoardPiece*>(effect->BoardElement.Get()) : nullptr;
    if (!origin || origin->Tile()) return false;
    return std::ranges::any_of(std::array{origin->Left(), origin->Right()},
                               [](auto* beside) { return beside && !beside->Tile(); });
}

void BH_2XRainbowTileView::PlayDestruction(bool useEffect) {
    if (destructionParticle) {
        if (LiesAcross())
            destructionParticle->LocalRotation(Rotation::AboutZ(90) * destructionParticle->LocalRotation());
        destructionParticle->Active(true);
    }
    BH_TileView::PlayDestruction(useEffect);
    if (!useEffect) return PostSound(destroySound);    // the base class has finished without a sound
    if (!animator) return RaiseOnDestroyViewFinished();
    animator->SetTrigger("destroy");
    FinishDestruction();
}

}    // namespace game
