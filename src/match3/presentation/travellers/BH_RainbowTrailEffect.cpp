#include "BH_RainbowTrailEffect.h"

#include "app/util/AnimationUtils.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/drawing/Trail.h"
#include "engine/motion/Moves.h"
#include "match3/board/queries/TilewickTools.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/presentation/views/BH_TileView.h"

namespace game {

void BH_RainbowTrailEffect::Init(bool destroyTarget, AbstractDestroyElementEffect* carried) {
    TargetTravellerElementEffect::Init(destroyTarget, carried);
    hitTarget = false;
    punchTargetEffectStrengthVector = {punchTargetEffectStrength, punchTargetEffectStrength, 1};
}

void BH_RainbowTrailEffect::SetTrailRendererColor(Colour color) {
    for (auto* particles : Host().FindAllBelow<Particles>())
        particles->startColour = color.WithAlpha(particles->startColour.a);
    if (auto* ribbon = Host().FindBelow<Trail>())
        for (auto& part : ribbon->colours) part = color.WithAlpha(part.a);
}

Routine BH_RainbowTrailEffect::Movement(Callback callback) {
    for (auto* ribbon : Host().FindAllBelow<Trail>()) ribbon->Clear();
    if (targetElement)
        TilewickTools::MoveTweenActionWithPath(Host(), targetElement->Host().Position(), TravelTime, -0.5f, 0.5f,
                                               std::move(callback))
            .Ease(Ease::InOutQuad);
    co_await Seconds{TravelTime};
    TargetEffect(targetElement.Get());
}

void BH_RainbowTrailEffect::TargetEffect(Match3BoardElement* target) {
    hitTarget = true;
    for (auto* picture : Host().FindAllBelow<SpriteRenderer>()) picture->Enabled(false);
    for (auto* particles : Host().FindAllBelow<Particles>()) particles->Stop();

    auto* tile = TileOn(target);
    auto* view = tile && !tile->isBeingDestroyed ? tile->view.Get() : nullptr;
    if (view && view->spriteRenderer && punchTargetEffectStrength > 0) {
        throbbing = &view->spriteRenderer->Host();
        throbbingTile = tile;
        scaleAtRest = throbbing->LocalScale();
        punchScaleTween =
            PunchScale(*throbbing, punchTargetEffectStrengthVector, punchTargetEffectDuration, 1, 1).Loops();
    }
    auto* tileView = dynamic_cast<BH_TileView*>(view);
    auto* glow = tileView ? tileView->rainbowDestructionParticle.Get() : nullptr;
    if (glow) (tileView->instantiateParticles ? Copy(*glow, &tileView->Host()) : *glow).Active(true);
}

// A tile in chains outlasts the colour bomb, so it gets its size back; one that is popping goes on with that.
void BH_RainbowTrailEffect::OnDestroy() {
    TargetTravellerElementEffect::OnDestroy();
    bool stays = throbbingTile && throbbingTile->health > 0;
    if (stays && throbbing && punchScaleTween.IsRunning()) throbbing->LocalScale(scaleAtRest);
    AnimationUtils::CleanTween(punchScaleTween, false);
}

}    // namespace game
