#include "DogWalkState.h"

#include "engine/base/Clock.h"
#include "engine/scene/SceneObject.h"
#include "home/builder/building/BuilderController.h"
#include "home/builder/elements/BuilderElement3D.h"
#include "home/dogs/actor/DogController.h"
#include "home/dogs/catalogue/DogsAnimatorsParams.h"
#include "home/dogs/machine/DogChance.h"
#include "home/dogs/machine/DogFSM.h"
#include "home/dogs/states/circuit/CircuitStates.h"
#include "home/dogs/states/idle/PoseStates.h"
#include "home/dogs/states/play/PlayStates.h"
#include "home/dogs/yard/DogsController.h"

namespace game {

static constexpr float passageReach = 1.5f;    // from a link's end, within which a dog may step on circuit ground
static constexpr float playReach = 0.6f;       // from an interaction point

static float SquaredDistanceOnGround(Vector3 a, Vector3 b) { return Vector2(a.x - b.x, a.z - b.z).SquaredLength(); }

void DogWalkState::Enter(const Parameters& parameters) {
    BaseDogState::Enter(parameters);
    timeSpentInVerySmallVelocity = 0;
    targetPosition = {};
    auto gait = DogMoveType::Normal;
    if (!parameters.IsEmpty()) {
        auto* target = parameters.Find<Vector3>(Params::Target);
        targetPosition = target ? *target : dogFSM().GetRandomPositionInYard(2);
        auto* given = parameters.Find<DogMoveType>(Params::MoveType);
        gait = given ? *given : DrawOfTen() <= 7 ? DogMoveType::Run : DogMoveType::Walk;
    }
    builderToInteractAfterArriving = parameters.Get<std::optional<BuilderInteractionInfo>>(Params::BuilderElementInfo);

    auto& dog = dogController();
    walkAudioEventLaunched = dog.dogIsSelected;
    if (walkAudioEventLaunched) dog.PostSoundEvent("DogWalkStart");
    dog.HeadFor(targetPosition, gait);
    dog.isMovingTowardsBuilderObject = builderToInteractAfterArriving.has_value();
}

void DogWalkState::ChangeParameters(Vector3 point, DogMoveType moveType,
                                    std::optional<BuilderInteractionInfo> builderInfo) {
    targetPosition = point;
    builderToInteractAfterArriving = std::move(builderInfo);
    ChangeMovementType(moveType);
    auto& dog = dogController();
    dog.RestoreAreaMask();
    dog.navMeshAgent->Destination(point);
    dog.isMovingTowardsBuilderObject = builderToInteractAfterArriving.has_value();
}

void DogWalkState::ChangeMovementType(DogMoveType moveType) { dogController().currentMoveType = moveType; }

void DogWalkState::Update() {
    auto& dog = dogController();
    if (dog.animSpeed > 0.1f) timeSpentInVerySmallVelocity = 0;
    else timeSpentInVerySmallVelocity += The<Clock>().Delta();
    if (timeSpentInVerySmallVelocity > maxSecondsAllowedInVerySmallVelocity) return GiveUp();
    if (!builderToInteractAfterArriving && IsPlaceTaken()) return Settle();
    if (IsAtPassage()) {
        dog.UnlockCircuitMove();
        dog.navMeshAgent->Destination(targetPosition);
    }
    if (!dog.HasArrived()) return;
    if (!builderToInteractAfterArriving) Settle();
    else if (IsObjectAtHand()) Play(*builderToInteractAfterArriving);
    else GiveUp();
}

// The ends of a circuit's links lie on ground that dogs keep off on their way elsewhere. To an end at a fence they go
// through the link, unless it is a slide.
bool DogWalkState::IsAtPassage() const {
    auto& dog = dogController();
    auto* link = builderToInteractAfterArriving ? builderToInteractAfterArriving->builderElement.Get() : nullptr;
    if (!link || !link->canBePartOfCircuit || dog.navMeshAgent->areaMask == dog.MaskWithCircuits()) return false;
    auto isNear = [&](Vector3 end) {
        return SquaredDistanceOnGround(dog.Host().Position(), end) <= passageReach * passageReach;
    };
    if (isNear(targetPosition)) return true;
    auto* points = link->Host().Find<BuilderInteractionPoints>();
    auto isNearPoint = [&](auto& point) { return isNear(point.interactionPointTransform->Position()); };
    return points && !points->beginsAtFirst && std::ranges::any_of(points->interactionPoints, isNearPoint) &&
           !IsOpen(targetPosition);
}

bool DogWalkState::IsOpen(Vector3 end) { return The<NavMesh>().NearestPoint(end, openGround, playReach).has_value(); }

// Dogs pass through each other, but one that finds another at its target settles beside it.
bool DogWalkState::IsPlaceTaken() const {
    constexpr float room = 1.1f;
    auto& dog = dogController();
    if (dog.navMeshAgent->RemainingDistance() > 2 * room) return false;
    return std::ranges::any_of(dogFSM().dogsController->currentDogs, [&](auto& other) {
        auto isNear = [&](Vector3 point) {
            return SquaredDistanceOnGround(other->Host().Position(), point) < room * room;
        };
        return other->currentMoveType == DogMoveType::None && isNear(targetPosition) && isNear(dog.Host().Position());
    });
}

// Since the dog set out, the object may have been sold, lifted, moved, walled in or taken by another.
bool DogWalkState::IsObjectAtHand() const {
    auto& dog = dogController();
    Ref<BuilderElement> element = builderToInteractAfterArriving->builderElement;
    if (!element || (element->DogUsingIt && element->DogUsingIt.Get() != &dog)) return false;
    if (!builderToInteractAfterArriving->builderElement->isFixedInScenery &&
        std::ranges::count(builderController().BuilderElementInGridSet(), element) == 0)
        return false;

    auto isNear = [&](Vector3 point) {
        return SquaredDistanceOnGround(point, dog.Host().Position()) <= playReach * playReach;
    };
    auto* points = element->Host().Find<BuilderInteractionPoints>();
    if (!points) return isNear(targetPosition);
    return std::ranges::any_of(points->GetInteractionPointsForDogSize(dog.dogSize), [&](auto& point) {
        return point.relativePosition == builderToInteractAfterArriving->relativePositionToInteract &&
               isNear(point.interactionPointTransform->Position());
    });
}

Parameters DogWalkState::DrawWait(float longer) const {
    return {{BaseDogState::Params::WaitUntilNextState, The<Random>().Range(minTimeStopped, maxTimeStopped) + longer}};
}

void DogWalkState::GiveUp() {
    if (builderToInteractAfterArriving) dogController().ShowReaction(DogReactionType::Attention);
    dogFSM().ChangeState(typeid(DogStandState), DrawWait());
}

void DogWalkState::Settle() {
    int draw = DrawOfTen();
    if (draw >= 7) return dogFSM().ChangeState(typeid(DogSitState), DrawWait());
    if (draw < 4) return dogFSM().ChangeState(typeid(DogStandState), DrawWait());
    bool sleeps = DrawOfTen() >= 7;
    auto rest = DrawWait(sleeps ? 10 : 0);
    rest.Set(DogRestState::Params::LieValue,
             sleeps ? DogsAnimatorsParams::dogSleepStateValue : DogsAnimatorsParams::dogLieStateValue);
    dogFSM().ChangeState(typeid(DogRestState), std::move(rest));
}

void DogWalkState::Play(BuilderInteractionInfo info) {
    using Ride = InteractionDogMovedByObjectState;
    // An order that was refused on the way has released the circuit, which may be another dog's by now.
    if (info.circuit && info.circuit->dogInCircuit.Get() != &dogController()) info.circuit = nullptr;
    if (info.builderElement->objectType != BuilderElement3D::ObjectType::DogIsMovedByThis) {
        dogFSM().ChangeState(typeid(DogObjectInteractionAnimationState),
                             Parameters{{DogObjectInteractionAnimationState::Params::BuilderElement, info}});
    } else if (info.circuit && !info.circuit->firstTimeInCircuit) {
        dogFSM().ChangeState(typeid(DogNewCircuitState), DogNewCircuitState::TableFor(info.circuit));
    } else {
        float seconds = The<Random>().Range(minTimeInLoopFor3PhaseInteraction, maxTimeInLoopFor3PhaseInteraction);
        dogFSM().ChangeState(typeid(Ride),
                             Parameters{{Ride::Params::BuilderElement, info}, {Ride::Params::LoopExitTime, seconds}});
    }
}

void DogWalkState::Exit(NodeFSMState* nextState) {
    BaseDogState::Exit(nextState);
    auto& dog = dogController();
    if (std::exchange(walkAudioEventLaunched, false)) dog.PostSoundEvent("DogWalkEnd");
    dog.isMovingTowardsBuilderObject = false;
    dog.RestoreAreaMask();
    builderToInteractAfterArriving.reset();
}

}    // namespace game
