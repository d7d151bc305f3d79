#pragma once

#include "engine/motion/Tween.h"
#include "match3/flow/logic/BoardCameraController.h"

namespace game {

// Sizes the cameras below its object for the screen, and shakes them. With it all rows of a tall board are in play.
class BH_BoardCameraController : public BoardCameraController {
public:
    static inline Event<int> OnTopRowChanged;    // of those that are shown

    // The size that the game's settings give a screen of this shape, or a larger one where the board wouldn't fit.
    void Init();
    void InitializeController() override;

    float shakeDuration = 1;
    float shakeMaxDistance = 0.5f, shakeMaxDistanceBackground = 0.1f;    // in units
    bool shaking = false;                                                // set it for one shake
    int topRow = 0;
    float cameraAspectRatio = 0;

    void OnFrame() override;

private:
    void HandleOnFinishCameraScroll();

    Ref<SceneObject> bgImage;
    float initialX = 0, initialX_bg = 0;
    float strength = 0;    // of the shake: from 1 down to 0
    float sideModifier = 1;
    std::optional<Tween> fading;
};

}    // namespace game
