#pragma once

#include "match3/board/TileColorType.h"
#include "match3/presentation/effects/colours/ColorTrailEffectView.h"

namespace game {

class BH_RainbowDestroyEffect;
class BH_RainbowTrailEffect;

struct TileColorToColor {
    TileColorType tileColor = TileColorType::None;
    Colour realColor;
};

// The colour bomb at work. Its trails have the colour of their tiles, and it tells its effect when all have arrived.
class BH_RainbowEffectView : public ColorTrailEffectView {
public:
    void RaiseOnDestroyViewFinished() override;

    float initialSpawnDelay = 0.5f;
    bool launchDestroyAnimOnTravellerFinish = true;    // or else the effect ends this view
    std::vector<TileColorToColor> tileColorToColors;

    static Members Fields(auto list) {
        return Named<&BH_RainbowEffectView::trail, &BH_RainbowEffectView::initialSpawnDelay,
                     &BH_RainbowEffectView::launchDestroyAnimOnTravellerFinish>(list);
    }

    void OnCreate() override;
    void OnFrame() override;

protected:
    void PlayDestruction(bool useEffect) override;
    void InstanceTrails() override;
    void InstanceTrailTo(Match3BoardElement& target) override;

private:
    Ref<BH_RainbowDestroyEffect> rainbowDestroyEffect;    // none in a combination
    std::vector<Ref<BH_RainbowTrailEffect>> travellersList;
    bool rainbowEffectInformed = false;
};

}    // namespace game
