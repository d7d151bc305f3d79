#include "TwoDogsStates.h"

#include "engine/scene/SceneObject.h"
#include "home/dogs/actor/DogController.h"
#include "home/dogs/animator/DogStateMachine.h"
#include "home/dogs/catalogue/DogsAnimatorsParams.h"
#include "home/dogs/machine/DogFSM.h"

namespace game {

static void EndSniffing(DogController& dog) {
    dog.SetParameter(DogsAnimatorsParams::preventAnyState, false);
    dog.interactsWith = nullptr;
    dog.FinishSmellOtherDog();
}

// ---- The one that sniffs

void TwoDogsInteractionSourceState::Enter(const Parameters& parameters) {
    BaseDogState::Enter(parameters);
    otherDog = parameters.Get<Ref<DogController>>(Params::Dog);
    if (otherDog && !otherDog->DogFsm().CanCancelCurrentState()) otherDog->DogFsm().TryCancelCurrentState();
    if (!otherDog || otherDog->interactsWith || !otherDog->DogFsm().CanCancelCurrentState()) return GoToNextState();

    auto& dog = dogController();
    float back = dog.dogConfig->twoDogsBackDistance, right = dog.dogConfig->twoDogsRightDistance;
    auto beside = [&body = otherDog->Host()](Vector3 offset) {
        return body.Position() + body.WorldRotation() * offset;
    };
    dog.MoveTo(DogMoveConfig{.moveType = moveType,
                             .positions = {beside({0, 0, -back}), beside({right / 2, 0, -back / 2})},
                             .autoBraking = false,
                             .stoppingDistance = 0.3f,
                             .OnStepComplete = [this](int) { ready = true; }},
               [this] { Sniff(); });
    dog.interactsWith = otherDog;
    otherDog->DogFsm().InteractionWithOtherDog(dog, {}, {}, 0);
}

void TwoDogsInteractionSourceState::Sniff() {
    auto& dog = dogController();
    auto behaviours = dog.animator->FindBehaviours<InteractionSourceStateMachine>();
    if (!otherDog || behaviours.empty()) return GoToNextState();
    for (auto* behaviour : behaviours) During(behaviour->OnExit.Subscribe([this](DogController*) { GoToNextState(); }));
    dog.Halt();
    dog.ForgetInterruptions();
    dog.SetParameter(DogsAnimatorsParams::activeDogInDogInteraction, true);
    dog.SetParameter(DogsAnimatorsParams::dogInteraction, 1);
}

void TwoDogsInteractionSourceState::Exit(NodeFSMState* nextState) {
    BaseDogState::Exit(nextState);
    ready = false;
    otherDog = nullptr;
    dogController().SetParameter(DogsAnimatorsParams::dogInteraction, 0);
    EndSniffing(dogController());
}

// ---- The dog that is sniffed at

void TwoDogsInteractionTargetState::Enter(const Parameters& parameters) {
    BaseDogState::Enter(parameters);
    auto& dog = dogController();
    auto other = parameters.Get<Ref<DogController>>(Params::Dog);
    if (other && parameters.Has(Params::MeetingPoint) && other->interactsWith.Get() == &dog) {
        interactionType = parameters.Get<int>(Params::InteractionType);
        dog.interactsWith = other;
        dog.StopMove();
    }
    GoToNextState();
}

void TwoDogsInteractionTargetState::Exit(NodeFSMState* nextState) {
    BaseDogState::Exit(nextState);
    EndSniffing(dogController());
}

// ---- The pairs of dogs that are busy with each other

void DogsInteractionManager::AddInteractionBetweenDogs(DogController& a, DogController& b, int interactionType) {
    if (!ExistInteractionWithDog(a) && !ExistInteractionWithDog(b))
        dogsInteractionDataList.push_back({&a, &b, interactionType});
}

const DogsInteractionManager::DogsInteractionData*
DogsInteractionManager::GetInteractionWithDog(const DogController& dog) const {
    auto found = std::ranges::find_if(dogsInteractionDataList, [&](auto& pair) {
        return pair.DogControllerA.Get() == &dog || pair.DogControllerB.Get() == &dog;
    });
    return found == dogsInteractionDataList.end() ? nullptr : &*found;
}

void DogsInteractionManager::RemoveInteractionBetweenDogs(const DogController& a, const DogController& b) {
    if (auto* pair = ExistInteractionWithDog(a) ? GetInteractionWithDog(a) : GetInteractionWithDog(b))
        dogsInteractionDataList.erase(dogsInteractionDataList.begin() + (pair - dogsInteractionDataList.data()));
}

}    // namespace game
