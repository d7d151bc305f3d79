#pragma once

#include "data/Engine.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Label.h"

namespace game {

// Lets the letters of the text on its object swell one after the other.
class PunchScaleTextAnimation : public Component {
public:
    float punch = 1.25f;    // by how much a letter swells, as a part of its own size
    float time = 0.45f;     // in seconds, of each letter
    int vibrato = 2;
    float elasticity = 0.5f;
    float insertTime = 0.025f;            // in seconds, from one letter to the next
    bool waitForTransformation = true;    // the animation plays by itself as soon as this is false

    void PerformAnimation();

    void OnFrame() override;
    void OnDisable() override;

private:
    void ShowWhole();

    Ref<SceneObject> letters;    // stands in for the text while they move
    Tween tween;
    bool tweenRun = false;
};

}    // namespace game
