#pragma once

#include "data/Engine.h"
#include "engine/scene/SceneObject.h"
#include "ui/home/counters/ITrailReceiver.h"
#include "ui/home/trails/TrailInterfaces.h"

namespace engine {
class Animator;
class Label;
}    // namespace engine

namespace game {

class PopupTimer;

// The button of an event that counts won levels: their tokens fly to it, and its badge tells how many prizes wait.
class EventButton : public Component, public IAnimatorSetter, public ITrailReceiver {
public:
    void ShowExclamation(int quantity);

    void SetAnimatorStatus(bool isEnabled) override;
    SceneObject* GetTrailReceiver() const override { return trailReceiver.Get(); }
    SceneObject* GePunchableElement() const override { return trailReceiver.Get(); }

    Ref<SceneObject> btnAlert, trailReceiver;
    Ref<Label> alertQuantity;
    Ref<PopupTimer> timer;
    Ref<Animator> animator;
};

}    // namespace game
