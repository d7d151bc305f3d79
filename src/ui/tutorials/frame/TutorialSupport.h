#pragma once

#include "data/Engine.h"
#include "engine/motion/Animator.h"

#include <string>

namespace engine {
class Canvas;
class Sprite;
}    // namespace engine

// Small parts for the templates of tutorials, and of the popups that these lead through.
namespace game {

class SoftMaskScript;

// A popup's own overlay, with a hole over what a tutorial asks for.
class PopupTutorialHelper : public Component {
public:
    void SetStatus(bool shown);
    void SetMaskSprite(const Sprite* shape);
    void SetMaskPosition(Vector2 newPosition);    // zero keeps the one it has
    void UpdateTransforms();

    Ref<Canvas> canvas;
    Ref<SoftMaskScript> mask;
    Vector2 position;    // of the hole, from its anchor
};

// Puts the canvas of its object in front of a camera.
class UITutorialCameraInitializer : public Component {
public:
    std::string tag = "MainCamera", layerName = "UI";
    float planeDistance = 0;
    bool overridePlaneDistance = false, overrideLayerName = false;

    void OnEnable() override;
};

// Belongs to a state of an animator, and tells when that state has ended.
class TutorialMachineState : public StateBehaviour {
public:
    void OnStateExit(Animator&, const StateInfo&) override { OnFinish.Raise(); }

    Event<> OnFinish;
};

}    // namespace game
