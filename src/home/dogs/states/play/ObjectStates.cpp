#include "ObjectStates.h"

#include "engine/rig/Constraints.h"
#include "engine/scene/SceneObject.h"
#include "home/builder/building/BuilderController.h"
#include "home/builder/circuits/NewCircuitController.h"
#include "home/builder/grid/PlacementGrid.h"
#include "home/dogs/actor/DogController.h"
#include "home/dogs/machine/DogChance.h"
#include "home/dogs/machine/DogFSM.h"
#include "home/dogs/states/circuit/CircuitStates.h"

namespace game {

static std::optional<Vector3> FreeCellBeside(const BuilderController& builder, const BuilderElement& element,
                                             Vector3 nearestTo) {
    std::vector<Vector3> places;
    for (auto cell : builder.GetAroundPlacementPossible(element))
        places.push_back(element.PlacementGrid->GridToWorld(cell, {1, 1}));
    if (places.empty()) return {};
    return std::ranges::min(places, {}, [&](Vector3 place) { return (place - nearestTo).SquaredLength(); });
}

static Rotation Facing(const BuilderElement& element, Vector3 from) {
    Vector3 way = element.Host().Position() - from;
    return LookRotation({way.x, 0, way.z});
}

// ---- A toy

void DogCatchObjectState::Enter(const Parameters& parameters) {
    BaseDogElementInteractionState::Enter(parameters);
    auto* toy = TargetOf<DogCatchableObject>(parameters);
    if (!TakeOver(toy, IsOrder(parameters))) return ExitCurrentState(ExitReasonType::ObjectNotCatchable);
    dogCatchableObject = toy;
    initialHeight = toy->Host().Position().y;

    auto& dog = dogController();
    auto configs = toy->GetInteractablePointsOfSize(dog.dogSize);
    auto* config = dog.GetNearestPossibleInteractionPoint(configs);
    if (!config) return ExitCurrentState(ExitReasonType::CannotReachPoint);
    toy->builderElement->Select();
    dogFSM().MoveToPoint(
        config->interactablePoints.front()->Position(), GetMoveType(parameters),
        BuilderInteractionInfo{dynamic_cast<BuilderElement3D*>(toy->builderElement.Get()), config->relativePosition});
}

void DogCatchObjectState::Exit(NodeFSMState* nextState) {
    BaseDogElementInteractionState::Exit(nextState);
    auto toy = std::exchange(dogCatchableObject, nullptr);
    if (!toy) return;
    Vector3 place = toy->Host().Position();
    toy->Host().Position({place.x, initialHeight, place.z});
    toy->SetParentConstrains(nullptr);
    LetGo(toy.Get());
}

// ---- An object with an action

void DogObjectInteractionState::Enter(const Parameters& parameters) {
    BaseDogElementInteractionState::Enter(parameters);
    auto* object = dogInteractableObjectIn.Value<Ref<DogInteractableObject>>().Get();
    if (!object) object = TargetOf<DogInteractableObject>(parameters);
    if (!TakeOver(object, IsOrder(parameters))) return ExitCurrentState(ExitReasonType::CurrentDogIn);

    auto& dog = dogController();
    dogInteractableObject = object;
    action = object->action;
    object->currentDogIn = &dog;
    auto* point = dog.GetMostNearPoint(object->GetInteractablePointsByDogSize(dog.dogSize));
    if (!point) return ExitCurrentState(ExitReasonType::NoInteractablePoints);
    inverseAnimation = object->IsInvertedFrom(*point, dog.dogSize);
    dogFSM().ReleaseObject();
    dog.currentBuilderElementInteraction = object->Host().Find<BuilderElement>();
    dog.MoveTo(GetMoveType(parameters), *point, [this] { OnMoveFinish(); }, Leaving(ExitReasonType::CannotReachPoint));
}

void DogObjectInteractionState::OnMoveFinish() {
    auto& dog = dogController();
    dog.HideDogBalloonThoughts();
    if (auto& element = dog.currentBuilderElementInteraction) element->UnSelect();
    if (!dogInteractableObject) return GoToNextState();
    dog.Halt();
    dog.StartInteractableAnim(action, Leaving(), [this] { OnReady(); });
}

void DogObjectInteractionState::OnReady() {
    if (!dogInteractableObject) return GoToNextState();
    auto& dog = dogController();
    isAnimReady = true;
    if (auto& element = dog.currentBuilderElementInteraction) element->DogUsingIt = &dog;
    if (dogInteractableObject->animator) dogInteractableObject->LaunchAnim(dog.SizeConfig, inverseAnimation);
}

void DogObjectInteractionState::TryCancel() {
    if (isAnimReady && dogInteractableObject) dogController().CancelInteractableAnim(action);
    else GoToNextState();
}

void DogObjectInteractionState::Exit(NodeFSMState* nextState) {
    BaseDogElementInteractionState::Exit(nextState);
    isAnimReady = false;
    dogController().FinishInteractableAnim(action);
    LetGo(std::exchange(dogInteractableObject, nullptr).Get());
}

// ---- An object that dogs can't use

void DogObjectWithoutInteractionState::Enter(const Parameters& parameters) {
    BaseDogElementInteractionState::Enter(parameters);
    builderElement = parameters.Get<Ref<BuilderElement>>(Params::Target);
    if (!builderElement) return GoToNextState();

    Vector3 here = dogController().Host().Position();
    auto target = FreeCellBeside(builderController(), *builderElement, here);
    if (!target) return ExitCurrentState(ExitReasonType::CannotReachPoint);
    if ((builderElement->Host().Position() - here).Length() <= 0.5f) target = here;
    builderElement->Select();
    dogController().MoveTo(
        GetMoveType(parameters), *target, Facing(*builderElement, *target), [this] { Celebrate(); },
        Leaving(ExitReasonType::CannotReachPoint));
}

void DogObjectWithoutInteractionState::Celebrate() {
    if (builderElement) builderElement->UnSelect();
    auto& dog = dogController();
    dog.HideDogBalloonThoughts();
    dog.Halt();
    dog.NewObjectAnimation(The<Random>().Range(1, numAnims + 1), Leaving());
}

void DogObjectWithoutInteractionState::Exit(NodeFSMState* nextState) {
    BaseDogElementInteractionState::Exit(nextState);
    dogController().FinishNewObjectAnim();
    if (auto element = std::exchange(builderElement, nullptr)) element->UnSelect();
}

// ---- A new object

void DogNewObjectState::Enter(const Parameters& parameters) {
    BaseDogState::Enter(parameters);
    builderElement = parameters.IsEmpty()
                         ? DrawOne(builderController().BuilderContainer().FindAllBelow<BuilderElement>())
                         : parameters.Get<Ref<BuilderElement>>(Params::Target);
    if (builderElement && PlaceDog()) {
        auto& dog = dogController();
        dog.ResetAnimState();
        dog.RestoreNavMeshAgent();
        if (builderElement->dogObject) builderElement->dogObject->currentDogIn = &dog;
    }
    GoToNextState();
}

bool DogNewObjectState::PlaceDog() {
    auto& dog = dogController();
    auto place = [&](Vector3 position, Rotation rotation) {
        dog.Host().WorldRotation(rotation);
        dog.Warp(position - rotation * Vector3{0, 0, dog.dogConfig->newObjectBackwardSpace});
    };
    if (auto& object = builderElement->dogObject) {
        auto* points = object->GetInteractablePointsByDogSize(dog.dogSize);
        auto point = points ? DrawOne(*points) : nullptr;
        if (point) place(point->Position(), point->WorldRotation());
        return static_cast<bool>(point);
    }
    auto cell = FreeCellBeside(builderController(), *builderElement, builderElement->Host().Position());
    if (cell) place(*cell, Facing(*builderElement, *cell));
    return cell.has_value();
}

void DogNewObjectState::GoToNextState() {
    if (!builderElement) return graph->GoToInitState();
    auto object = builderElement->dogObject;
    auto circuit =
        object && object->IsUsableInCircuit() ? dogFSM().circuitController->GetCircuit(builderElement.Get()) : nullptr;
    auto targetFor = [&](const NodeFSMState* state) -> std::any {
        auto fits = [&]<class State, class Kind>() {
            return DogFSM::IsOneOf<State>(state) && dynamic_cast<Kind*>(object.Get());
        };
        if (circuit) return DogFSM::IsOneOf<DogCircuitState>(state) ? circuit : std::any();
        if (!object) return DogFSM::IsOneOf<DogObjectWithoutInteractionState>(state) ? builderElement : std::any();
        bool isItsKind = fits.operator()<DogEnterCircuitElementState, DogCircuitElement>() ||
                         fits.operator()<DogCatchObjectState, DogCatchableObject>() ||
                         fits.operator()<DogObjectInteractionState, DogInteractableObject>();
        return isItsKind ? object : std::any();
    };
    for (auto& node : exit.connected) {
        auto* state = dynamic_cast<NodeFSMState*>(node.Get());
        if (auto target = targetFor(state); target.has_value()) {
            Parameters table{{BaseDogElementInteractionState::Params::Target, std::move(target)}};
            return graph->SetCurrentState(state, table);
        }
    }
    graph->GoToInitState();
}

void DogNewObjectState::Exit(NodeFSMState* nextState) {
    BaseDogState::Exit(nextState);
    dogController().FinishNewObjectAnim();
    auto element = std::exchange(builderElement, nullptr);
    if (element && element->dogObject && element->dogObject->currentDogIn.Get() == &dogController())
        element->dogObject->currentDogIn = nullptr;
}

}    // namespace game
