#include "BH_RainbowEffectView.h"

#include "engine/motion/Animator.h"
#include "match3/presentation/effects/colours/BH_RainbowDestroyEffect.h"
#include "match3/presentation/travellers/BH_RainbowTrailEffect.h"

namespace game {

void BH_RainbowEffectView::OnCreate() {
    ColorTrailEffectView::OnCreate();
    rainbowDestroyEffect = Host().FindAbove<BH_RainbowDestroyEffect>();
}

void BH_RainbowEffectView::PlayDestruction(bool useEffect) {
    if (!useEffect) return RaiseOnDestroyViewFinished();
    if (effectSource) SetTargets(effectSource->AffectedElements);
    InstanceTrails();
}

void BH_RainbowEffectView::InstanceTrails() {
    CallLater(initialSpawnDelay, [this] { ColorTrailEffectView::InstanceTrails(); });
}

void BH_RainbowEffectView::InstanceTrailTo(Match3BoardElement& target) {
    auto* made = MakeTrail();
    if (!made) return;
    if (auto* spark = dynamic_cast<BH_RainbowTrailEffect*>(made)) {
        travellersList.emplace_back(spark);
        if (rainbowDestroyEffect) {
            auto entry =
                std::ranges::find(tileColorToColors, rainbowDestroyEffect->destroyColor, &TileColorToColor::tileColor);
            spark->SetTrailRendererColor(entry == tileColorToColors.end() ? Colour() : entry->realColor);
        }
    }
    made->Init(false, nullptr);
    made->TravelToTarget(&target, nullptr);
}

// The first trails may be gone before the last one leaves.
void BH_RainbowEffectView::OnFrame() {
    if (rainbowEffectInformed || !allTravelersInstantiated) return;
    if (std::ranges::any_of(travellersList, [](auto& spark) { return spark && !spark->hitTarget; })) return;
    rainbowEffectInformed = true;
    if (rainbowDestroyEffect) rainbowDestroyEffect->allTrailsHaveHitTheirTargets = true;
    travellersList.clear();
    if (launchDestroyAnimOnTravellerFinish) RaiseOnDestroyViewFinished();
}

void BH_RainbowEffectView::RaiseOnDestroyViewFinished() {
    if (animator) animator->SetTrigger("destroy");
    ColorTrailEffectView::RaiseOnDestroyViewFinished();
}

}    // namespace game
