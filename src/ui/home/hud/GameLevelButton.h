#pragma once

#include "engine/scene/SceneObject.h"
#include "ui/home/trails/TrailInterfaces.h"

namespace engine {
class Animator;
class Image;
class Label;
}    // namespace engine

namespace game {

// The play button: it shows the number of the next level. A level's coins fly out of it, and boosters into it.
class GameLevelButton : public Component, public ITrailReceiver, public IAnimatorSetter, public ITrailSender {
public:
    void Init(int totalLevels, int maxLevelWon, bool isEndlessMode);
    void ActivateInfiniteMode();

    SceneObject* GetTrailReceiver() const override { return trailReceiver.Get(); }
    SceneObject* GePunchableElement() const override { return trailReceiver.Get(); }
    void SetAnimatorStatus(bool isEnabled) override;
    SceneObject* GetTrailGeneratorPosition() const override { return trailGenerator.Get(); }

    Ref<Label> levelTxt;
    Ref<Image> buttonInfiniteImage;
    Ref<SceneObject> trailReceiver, trailGenerator;
    Ref<Animator> animator;
};

}    // namespace game
