#pragma once

#include "data/Engine.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Component.h"

#include <string>

namespace game {

// Posts a sound event at one moment of its object's life.
class LaunchSoundEvent : public Component {
public:
    enum class eventLunachedOn { onAwake, onEnable, onStart, onDisable, onDestroy };

    eventLunachedOn postEventOn = eventLunachedOn::onAwake;
    std::string eventName;

    void OnCreate() override { Reach(eventLunachedOn::onAwake); }
    void OnEnable() override { Reach(eventLunachedOn::onEnable); }
    void OnStart() override { Reach(eventLunachedOn::onStart); }
    void OnDisable() override { Reach(eventLunachedOn::onDisable); }
    void OnDestroy() override { Reach(eventLunachedOn::onDestroy); }

private:
    void Reach(eventLunachedOn moment);
};

// Posts a sound event whenever the button of its object is clicked.
class ButtonSound : public Component {
public:
    std::string clickEvent = "UiTapBasic";

    void OnEnable() override;
    void OnDisable() override { clicks.Disconnect(); }

private:
    Connection clicks;
};

// Posts sound events when an animator enters and leaves a state.
class SoundMachineStateBehavior : public StateBehaviour {
public:
    std::string soundOnStateEnter, soundOnStateExit;

    void OnStateEnter(Animator&, const StateInfo&) override;
    void OnStateExit(Animator&, const StateInfo&) override;
};

}    // namespace game
