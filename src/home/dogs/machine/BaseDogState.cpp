#include "BaseDogState.h"

#include "engine/motion/Moves.h"
#include "engine/rig/Constraints.h"
#include "engine/scene/SceneObject.h"
#include "home/builder/elements/BuilderElement.h"
#include "home/dogs/actor/DogController.h"
#include "home/dogs/machine/DogFSM.h"

namespace game {

DogFSM& BaseDogState::dogFSM() const { return static_cast<DogFSM&>(*fsm); }

DogController& BaseDogState::dogController() const { return *dogFSM().dogController; }

BuilderController& BaseDogState::builderController() const { return *dogFSM().builderController; }

void BaseDogState::Enter(const Parameters&) { exitReasonState = ExitReasonType::Successfull; }

void BaseDogState::Exit(NodeFSMState*) {
    dogController().CancelMove();
    connections = {};
    for (auto& tween : std::exchange(tweens, {})) tween.Kill();
}

void BaseDogState::ExitCurrentState(ExitReasonType reason) {
    exitReasonState = reason;
    GoToNextState();
}

std::function<void()> BaseDogState::Leaving(ExitReasonType reason) {
    return [this, reason] { ExitCurrentState(reason); };
}

void BaseDogState::TurnTowards(Vector3 point, std::function<void()> then) {
    constexpr double quickest = 450;    // degrees per second: faster than that it would snap around
    auto& body = dogController().Host();
    Vector3 way = point - body.Position();
    way.y = 0;
    auto wanted = way == Vector3{} ? body.WorldRotation() : LookRotation(way);
    double seconds = std::max(turnSeconds, dogController().DegreesTo(wanted) / quickest);
    During(Rotate(body, wanted, seconds).OnComplete(std::move(then)));
}

void EndInterruptionAction::Enter(const Parameters& parameters) {
    BaseDogState::Enter(parameters);
    GoToNextState();
}

// ---- Going to a thing of the yard

void BaseDogElementInteractionState::Enter(const Parameters& parameters) {
    BaseDogState::Enter(parameters);
    if (auto circuit = parameters.Get<std::shared_ptr<Circuit>>(Params::Target)) StartObjectInteraction(circuit.get());
    else if (auto element = parameters.Get<Ref<BuilderElement>>(Params::Target)) StartObjectInteraction(element.Get());
    else if (auto* object = TargetOf<AbstractDogObject>(parameters))
        StartObjectInteraction(object->Host().Find<BuilderElement>());
}

void BaseDogElementInteractionState::Exit(NodeFSMState* nextState) {
    OnExitInteractionState.Raise(dogController(), exitReasonState);
    BaseDogState::Exit(nextState);
}

bool BaseDogElementInteractionState::TakeOver(AbstractDogObject* object, bool isOrder) {
    if (!object) return false;
    auto* user = object->currentDogIn.Get();
    if (!user || user == &dogController()) return true;
    if (!isOrder || !user->DogFsm().CanCancelCurrentState()) return false;
    user->DogNotUsingObjectAnymore(user->currentBuilderElementInteraction.Get());
    user->DogFsm().TryCancelCurrentState();
    object->currentDogIn = nullptr;
    return true;
}

void BaseDogElementInteractionState::LetGo(AbstractDogObject* object) {
    if (!object) return;
    auto& dog = dogController();
    if (object->currentDogIn.Get() == &dog) object->currentDogIn = nullptr;
    if (auto* element = object->Host().Find<BuilderElement>(); element == dog.currentBuilderElementInteraction.Get())
        dog.DogNotUsingObjectAnymore(element);
}

}    // namespace game
