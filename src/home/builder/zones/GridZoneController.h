#pragma once

#include "data/Engine.h"
#include "data/YardTypes.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Camera.h"

namespace engine {
struct Gesture;
}

namespace game {

class YardTerrain;
class ZoneResortView;

// Sets up all terrains and their zones, answers taps on locked ones, and plays what is seen of an opening. The order of
// an opening is the home flow's.
class GridZoneController : public Component {
public:
    // Adds the house's area to `unlockedAreas` if it is missing.
    void Initialize(std::vector<AreaName>& unlockedAreas, int happinessLevel);
    void RefreshZones(const std::vector<AreaName>& unlockedAreas);
    const std::vector<Ref<YardTerrain>>& YardExpansionList() const { return yardExpansionList; }

    void UnlockGridZone(ZoneResortView& zone, std::function<void()> onComplete);    // one without lockers
    void ShowFakeOverlay();
    void HideFakeOverlay();

    Event<ZoneResortView&> OnGridExpansionShadowTapped;    // a locked zone, while none is being opened

    std::vector<Ref<YardTerrain>> yardExpansionList;
    Ref<SceneObject> unlockedZoneConfetti;
    Ref<SceneObject> unlockedZoneFakeOverlay;    // a sprite that darkens the yard during an opening
    double waitTimeAnim = 1.5;                   // the length of an opening without lockers
    double waitForAutoUnlock = 3;                // until lockers break by themselves
    double timeToFade = 0.5;
    float maxOverlayAlpha = 0.55f;
    std::uint32_t shadowTappeableMask = 0, lockerMask = 0;
    Ref<Camera> inputCamera;

private:
    void OnTap(const Gesture& gesture);
    TweenPlan FadeOverlay(float alpha);

    Tween fade;
    Connection taps;
};

}    // namespace game
