#pragma once

#include "data/DogTypes.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "home/dogs/animator/DogModelParts.h"

// The behaviours by which the states of a dog's animator act on it and on the dog. Ranges include both their ends.
namespace game {

class DogController;

// ---- Behaviours that act on the dog

class DogAnimatorInfoSetterStateMachine : public StateBehaviour {
public:
    explicit DogAnimatorInfoSetterStateMachine(AnimatorState state) : animatorState(state) {}
    void OnStateEnter(Animator& animator, const StateInfo&) override;

    AnimatorState animatorState;
};

// Shows a reaction for as long as its state lasts.
class ReactionStateMachine : public StateBehaviour {
public:
    explicit ReactionStateMachine(DogReactionType type) : dogReactionType(type) {}
    void OnStateEnter(Animator& animator, const StateInfo&) override;
    void OnStateExit(Animator& animator, const StateInfo&) override;

    DogReactionType dogReactionType;
};

// An animation that walks or turns the model leaves the dog where it ended.
class ChangeRootMotionStateMachine : public StateBehaviour {
public:
    explicit ChangeRootMotionStateMachine(bool disableAgentOnEnter = false, bool enableAgentOnExit = true)
        : disableNavMeshAgentOnEnter(disableAgentOnEnter),
          enableNavMeshAgentOnExit(enableAgentOnExit) {}
    void OnStateEnter(Animator& animator, const StateInfo&) override;
    void OnStateExit(Animator& animator, const StateInfo&) override;

    bool disableNavMeshAgentOnEnter, enableNavMeshAgentOnExit;
    Ref<SceneObject> root;    // the dog's pivot, unless it is given

private:
    Vector3 startPosition;
    float startYaw = 0;
};

class DogMoveStateMachine : public StateBehaviour {
public:
    explicit DogMoveStateMachine(bool maxSpeedOnStart = false) : maxSpeedOnStart(maxSpeedOnStart) {}
    void OnStateEnter(Animator& animator, const StateInfo&) override;

    bool maxSpeedOnStart;
};

// Calls `DogController::Translate` when its state begins.
class DogTranslationStateMachine : public StateBehaviour {
public:
    DogTranslationStateMachine(Vector3 translation, Vector3 rotation, float time)
        : translation(translation),
          rotation(rotation),
          time(time) {}
    void OnStateEnter(Animator& animator, const StateInfo&) override;

    Vector3 translation, rotation;
    float time;
};

class StandStateMachine : public StateBehaviour {};

// ---- Behaviours that act on the animator's layers

// Gives a layer a weight for as long as its state lasts.
class ChangeLayerStateMachine : public StateBehaviour {
public:
    explicit ChangeLayerStateMachine(std::string layerName, float layerWeight = 0.5f)
        : layerName(std::move(layerName)),
          layerWeight(layerWeight) {}
    void OnStateEnter(Animator& animator, const StateInfo&) override;
    void OnStateExit(Animator& animator, const StateInfo&) override;

    std::string layerName;
    float layerWeight;

private:
    float weightBefore = 0;
};

// Fades its own layer out for as long as its state lasts.
class HeadDefaultStateMachine : public StateBehaviour {
public:
    explicit HeadDefaultStateMachine(float transitionTime = 0.25f) : transitionTime(transitionTime) {}
    void OnStateEnter(Animator& animator, const StateInfo& state) override { Fade(animator, state.layer, 0); }
    void OnStateExit(Animator& animator, const StateInfo& state) override { Fade(animator, state.layer, 1); }

    float transitionTime;

private:
    void Fade(Animator& animator, int layer, float weight);

    Tween fade;
};

// ---- Behaviours that act on the animator's parameters

// One of the head's animations. At its end it picks the next at random, unless "Head" is 0.
class HeadStateMachine : public StateBehaviour {
public:
    void OnStateUpdate(Animator& animator, const StateInfo& state) override;
};

class EnableHeadAnimStateMachine : public StateBehaviour {
public:
    explicit EnableHeadAnimStateMachine(bool restoreOnExit = true, int defaultHeadAnim = -1)
        : restoreOnExit(restoreOnExit),
          defaultHeadAnim(defaultHeadAnim) {}
    void OnStateEnter(Animator& animator, const StateInfo&) override;
    void OnStateExit(Animator& animator, const StateInfo&) override;

    bool restoreOnExit;
    int defaultHeadAnim;    // any at random unless it is above 0
};

// Marks a state that plays one of the tail's animations.
class TailStateMachine : public StateBehaviour {};

class EnableTailAnimStateMachine : public StateBehaviour {
public:
    explicit EnableTailAnimStateMachine(bool restoreOnExit = true) : restoreOnExit(restoreOnExit) {}
    void OnStateEnter(Animator& animator, const StateInfo&) override;
    void OnStateExit(Animator& animator, const StateInfo&) override;

    bool restoreOnExit;
};

// Picks a way of lying at random.
class DogLieRandomStateMachine : public StateBehaviour {
public:
    explicit DogLieRandomStateMachine(int minValue = 1, int maxValue = 3) : minValue(minValue), maxValue(maxValue) {}
    void OnStateEnter(Animator& animator, const StateInfo&) override;
    void OnStateExit(Animator&, const StateInfo&) override { enable = true; }

    int minValue, maxValue;
    bool enable = true;
};

// Ends a way of lying after some seconds.
class LieStateMachine : public StateBehaviour {
public:
    explicit LieStateMachine(float minTime = 1, float maxTime = 2) : minTime(minTime), maxTime(maxTime) {}
    void OnStateEnter(Animator& animator, const StateInfo&) override;
    void OnStateUpdate(Animator& animator, const StateInfo&) override;

    float minTime, maxTime;

private:
    Ref<DogController> dog;
    float elapsed = 0, length = 0;
};

class RandomPropertyStateMachine : public StateBehaviour {
public:
    RandomPropertyStateMachine(std::string property, int minValue, int maxValue)
        : property(std::move(property)),
          minValue(minValue),
          maxValue(maxValue) {}
    void OnStateEnter(Animator& animator, const StateInfo&) override;

    std::string property;
    int minValue, maxValue;
};

// Sets "preventAnyState" for as long as its state lasts, or its machine.
class PreventAnyStateMachine : public StateBehaviour {
public:
    explicit PreventAnyStateMachine(bool disableOnEnter = true, bool enableOnExit = true)
        : disableAnyStateOnEnter(disableOnEnter),
          enableAnyStateOnExit(enableOnExit) {}
    void OnStateEnter(Animator& animator, const StateInfo&) override;
    void OnStateExit(Animator& animator, const StateInfo&) override;
    void OnMachineEnter(Animator& animator) override;
    void OnMachineExit(Animator& animator) override { Prevent(animator, false); }

    bool disableAnyStateOnEnter, enableAnyStateOnExit;

private:
    void Prevent(Animator& animator, bool value) const;

    bool isSubStateMachine = false;
};

}    // namespace game
