#include "CircuitStates.h"

#include "engine/scene/SceneObject.h"
#include "home/builder/building/BuilderController.h"
#include "home/builder/circuits/CircuitController.h"
#include "home/builder/elements/BuilderElement3D.h"
#include "home/dogs/actor/DogController.h"
#include "home/dogs/machine/DogFSM.h"

namespace game {

static void CrossTo(DogController& dog, DogMoveType moveType, Vector3 end, std::function<void()> then) {
    if (moveType == DogMoveType::Jump) dog.JumpTo(end, std::move(then));
    else if (moveType == DogMoveType::Creep) dog.CreepTo(end, std::move(then));
    else dog.MoveTo(end, std::move(then));
}

static float DistanceTo(const DogController& dog, const SceneObject& point) {
    return (point.Position() - dog.Host().Position()).Length();
}

// ---- From link to link

Parameters DogNewCircuitState::TableFor(const std::shared_ptr<Circuit>& circuit) {
    return {{Params::Circuit, circuit}, {Params::CircuitDirection, circuit->currentCircuitDirection}};
}

void DogNewCircuitState::Enter(const Parameters& parameters) {
    BaseDogElementInteractionState::Enter(parameters);
    auto circuit = parameters.Get<std::shared_ptr<Circuit>>(Params::Circuit);
    if (!circuit) return dogFSM().GoToAIState();

    bool isForward = circuit->currentCircuitDirection == CircuitDirection::Forward;
    if (std::exchange(circuit->firstTimeInCircuit, true)) indexInCircuit += isForward ? 1 : -1;
    else indexInCircuit = isForward ? 0 : std::ssize(circuit->builderElementsInCircuit) - 1;
    if (GoToLink(circuit)) return;
    circuit->Cancel();
    dogFSM().GoToAIState();
}

bool DogNewCircuitState::GoToLink(const std::shared_ptr<Circuit>& circuit) {
    auto& links = circuit->builderElementsInCircuit;
    if (indexInCircuit < 0 || indexInCircuit >= std::ssize(links)) return false;
    auto& dog = dogController();
    auto* link = dynamic_cast<BuilderElement3D*>(links.begin()[indexInCircuit].Get());
    auto* points = link ? link->Host().Find<BuilderInteractionPoints>() : nullptr;
    if (!points || (link->DogUsingIt && link->DogUsingIt.Get() != &dog)) return false;
    auto* point = dog.GetNearestPossibleInteractionPoint(points->GetInteractionPointsForDogSize(dog.dogSize), false);
    if (!point) return false;

    dog.DogIsUsingObject(*link);
    dogFSM().MoveToPoint(point->interactionPointTransform->Position(), DogMoveType::Run,
                         BuilderInteractionInfo{link, point->relativePosition, circuit});
    return true;
}

// ---- A whole circuit

void DogCircuitState::Enter(const Parameters& parameters) {
    BaseDogElementInteractionState::Enter(parameters);
    circuit = circuitIn.Value<std::shared_ptr<Circuit>>();
    bool isOrder = !circuit && IsOrder(parameters);
    if (!circuit) circuit = parameters.Get<std::shared_ptr<Circuit>>(Params::Target);
    if (!circuit) return ExitCurrentState(ExitReasonType::CircuitNotFound);
    if (circuit->HasDogsInCircuitElementIndex(0)) return GoToNextState();

    auto& dog = dogController();
    auto& finder = builderController().Host().Need<CircuitController>();
    index = 0;
    if (!circuit->currentEnterPoint)
        circuit->currentEnterPoint = finder.GetBuilderElementEnter(*circuit, dog.Host().Position());
    builderElementEnter = circuit->currentEnterPoint;
    circuit->AddDog(&dog);

    auto* entry = builderElementEnter ? finder.GetEnterPoint(*circuit, *builderElementEnter, dog.dogSize) : nullptr;
    if (!entry) return GoToNextState();
    for (auto& link : circuit->circuitElementList)
        if (isOrder && link.builderElement) link.builderElement->Select();
    dog.MoveTo(GetMoveType(parameters), *entry, [this] { OnAtEntry(); }, Leaving(ExitReasonType::CannotReachPoint));
}

void DogCircuitState::OnAtEntry() {
    auto& dog = dogController();
    dog.HideDogBalloonThoughts();
    cancelable = false;
    dog.currentCircuit = circuit;
    dog.UnlockCircuitMove();
    NextElement();
}

void DogCircuitState::NextElement() {
    EndAction();
    auto* link = circuit->GetCircuitElement(builderElementEnter.Get(), index);
    if (!link) return GoToNextState();
    auto before = std::exchange(currentObject, link->builderElement ? link->builderElement->dogObject : nullptr);
    if (auto* crossed = dynamic_cast<DogCircuitElement*>(currentObject.Get()))
        Cross(*crossed, dynamic_cast<DogCircuitElement*>(before.Get()));
    else if (auto* used = dynamic_cast<DogInteractableObject*>(currentObject.Get())) Use(*used);
    else FinishElement();
}

void DogCircuitState::FinishElement() {
    circuit->ChangeIndex(&dogController(), ++index);
    NextElement();
}

// An element that the dog can't get to is left out.
void DogCircuitState::StepTo(const SceneObject* point, std::function<void()> then) {
    auto& dog = dogController();
    if (!point) FinishElement();
    else if (DistanceTo(dog, *point) <= dog.dogConfig->circuitMinDistanceForMove) then();
    else dog.MoveTo(DogMoveType::Normal, *point, std::move(then), [this] { FinishElement(); });
}

void DogCircuitState::Cross(DogCircuitElement& link, const DogCircuitElement* before) {
    auto& dog = dogController();
    auto toFarEnd = [this, &dog, link = Ref(&link)] {
        auto* end = link ? dog.GetMostFarPoint(link->GetInteractablePointsByDogSize(dog.dogSize)) : nullptr;
        if (end) CrossTo(dog, link->moveType, end->Position(), [this] { FinishElement(); });
        else FinishElement();
    };
    bool goesStraightOn = before && link.moveType != DogMoveType::Jump &&
                          (before->moveType == DogMoveType::Creep || link.moveType != DogMoveType::Creep);
    if (goesStraightOn) toFarEnd();
    else StepTo(dog.GetMostNearPoint(link.GetInteractablePointsByDogSize(dog.dogSize)), toFarEnd);
}

void DogCircuitState::Use(DogInteractableObject& object) {
    auto& dog = dogController();
    auto* point = dog.GetMostNearPoint(object.GetInteractablePointsByDogSize(dog.dogSize));
    auto onReady = [this, &dog, object = Ref(&object), inverse = point && object.IsInvertedFrom(*point, dog.dogSize)] {
        if (!object) GoToNextState();
        else if (object->animator) object->LaunchAnim(dog.SizeConfig, inverse);
    };
    StepTo(point, [this, &dog, onReady, action = object.action] {
        currentAction = action;
        dog.Halt();
        dog.StartInteractableAnim(action, [this] { FinishElement(); }, onReady);
    });
}

void DogCircuitState::EndAction() {
    if (auto action = std::exchange(currentAction, std::nullopt)) dogController().FinishInteractableAnim(*action);
}

void DogCircuitState::Exit(NodeFSMState* nextState) {
    BaseDogElementInteractionState::Exit(nextState);
    auto& dog = dogController();
    if (auto left = std::exchange(circuit, nullptr)) {
        left->RemoveDog(&dog);
        for (auto& link : left->circuitElementList)
            if (left->dogListInCircuit.empty() && link.builderElement) link.builderElement->UnSelect();
    }
    EndAction();
    dog.currentCircuit = nullptr;
    dog.RestoreAreaMask();
    currentObject = nullptr;
    cancelable = true;
}

// ---- A single link

void DogEnterCircuitElementState::Enter(const Parameters& parameters) {
    BaseDogElementInteractionState::Enter(parameters);
    auto* link = dogCircuitElementIn.Value<Ref<DogCircuitElement>>().Get();
    if (!link) link = TargetOf<DogCircuitElement>(parameters);
    if (!TakeOver(link, IsOrder(parameters))) return ExitCurrentState(ExitReasonType::CurrentDogIn);

    auto& dog = dogController();
    auto* points = link->GetInteractablePointsByDogSize(dog.dogSize);
    auto *start = dog.GetMostNearPoint(points), *end = dog.GetMostFarPoint(points);
    if (!start || !end) return ExitCurrentState(ExitReasonType::CircuitNotFound);

    dogFSM().ReleaseObject();
    dogCircuitElement = link;
    link->currentDogIn = &dog;
    auto& element = dog.currentBuilderElementInteraction = link->Host().Find<BuilderElement>();
    if (element && parameters.Has(Params::Order)) element->Select();
    auto goIn = [this, farEnd = end->Position()] { GoIn(farEnd); };
    if (DistanceTo(dog, *start) < 0.3f) goIn();
    else dog.MoveTo(GetMoveType(parameters), *start, goIn, Leaving(ExitReasonType::CannotReachPoint));
}

void DogEnterCircuitElementState::GoIn(Vector3 end) {
    auto& dog = dogController();
    dog.HideDogBalloonThoughts();
    dog.DogNotUsingObjectAnymore(dog.currentBuilderElementInteraction.Get());
    dog.UnlockCircuitMove();
    if (!dogCircuitElement || !dog.IsPathPossible(end)) {
        dog.RestoreAreaMask();
        return GoToNextState();
    }
    cancellable = false;
    CrossTo(dog, dogCircuitElement->moveType, end, Leaving());
}

void DogEnterCircuitElementState::TryCancel() {
    if (cancellable) GoToNextState();
}

void DogEnterCircuitElementState::Exit(NodeFSMState* nextState) {
    BaseDogElementInteractionState::Exit(nextState);
    cancellable = true;
    LetGo(std::exchange(dogCircuitElement, nullptr).Get());
    if (!DogFSM::IsOneOf<DogEnterCircuitElementState>(nextState)) dogController().RestoreAreaMask();
}

}    // namespace game
