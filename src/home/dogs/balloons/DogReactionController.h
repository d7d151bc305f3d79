#pragma once

#include "data/DogConfiguration.h"
#include "engine/motion/Animator.h"

#include <map>

namespace engine {
class Camera;
}

namespace game {

class DogController;

// Beside a dog: the icons that float above it. One that is shown twice has to be stopped twice.
class DogReactionController : public Component {
public:
    void ShowReaction(DogReactionType reactionType);    // a hidden dog keeps the last one for later
    void StopReaction(DogReactionType reactionType);

    void OnCreate() override;
    void OnEnable() override;
    void OnLateFrame() override;

    Vector3 offset{0, 0.5f, 0};
    Ref<SceneObject> reactionsContainer;    // above the dog's head; its balloons point at it too
    Ref<SceneObject> head;

private:
    struct ReactionContainer {
        Ref<SceneObject> gameObject;    // gone when its time is over
        int count = 1;
    };

    void Show(const DogConfiguration::Reaction& reaction);

    Ref<DogController> dog;
    float height = 0;         // of the container above the paws
    float usualHeight = 0;    // the same in a dog that stands
    float headroom = 0;       // from its head up to the container
    std::map<DogReactionType, ReactionContainer> activeReactions;
    const DogConfiguration::Reaction* nextReaction = nullptr;
};

// Tells when an icon's vanishing animation has ended.
class UIReactionMachineState : public StateBehaviour {
public:
    void OnStateExit(Animator&, const StateInfo&) override { OnExit.Raise(); }

    Event<> OnExit;
};

// An icon of a reaction. It faces the camera.
class UIDogReaction : public Component {
public:
    void Destroy();    // after its animator's "Hide", if it has one

    void OnCreate() override;
    void OnLateFrame() override;

private:
    static constexpr double longestVanishing = 1;

    Ref<Camera> camera;
};

}    // namespace game
