#include "CircuitController.h"

#include "engine/input/Collider.h"
#include "engine/scene/SceneObject.h"
#include "home/builder/building/BuilderController.h"
#include "home/builder/elements/AbstractDogObject.h"
#include "home/builder/elements/BuilderElement.h"

namespace game {

static std::span<const Ref<SceneObject>> InteractionPointsOf(const BuilderElement& element, DogSize size) {
    if (auto* points = element.dogObject ? element.dogObject->GetInteractablePointsByDogSize(size) : nullptr)
        return *points;
    return {};
}

static bool IsInChain(const Circuit& circuit, const BuilderElement* element) {
    return std::ranges::any_of(circuit.circuitElementList,
                               [&](auto& link) { return link.builderElement.Get() == element; });
}

void CircuitController::OnCreate() { builderController = &Host().Need<BuilderController>(); }

// ---- Where to enter

BuilderElement* CircuitController::GetBuilderElementEnter(const Circuit& circuit, Vector3 point) const {
    auto distance = [&](auto& end) { return (end->Host().Position() - point).SquaredLength(); };
    return (distance(circuit.enter) < distance(circuit.exit) ? circuit.enter : circuit.exit).Get();
}

SceneObject* CircuitController::GetEnterPoint(const Circuit& circuit, const BuilderElement& end, DogSize size) const {
    auto points = InteractionPointsOf(end, size);
    auto* next = circuit.GetCircuitElement(&end, 1);
    if (points.empty() || !next) return nullptr;
    auto distance = [from = next->builderElement->Host().Position()](auto& point) {
        return (point->Position() - from).SquaredLength();
    };
    return std::ranges::max_element(points, {}, distance)->Get();
}

// ---- The search

void CircuitController::SearchCircuits() {
    circuitList.clear();
    elementsInCircuit.clear();
    for (auto& element : BuilderController::Elements(builderController->BuilderElementInGridSet())) {
        if (!IsCircuitElement(*element) || GetCircuit(*element)) continue;
        std::optional link = GetCircuitElementConnected(*element);
        if (link->conections.size() != 1) continue;

        auto& circuit = *circuitList.emplace_back(std::make_shared<Circuit>());
        circuit.enter = element;
        for (; link; link = GetNextCircuitElement(circuit)) {
            circuit.circuitElementList.push_back(*link);
            elementsInCircuit.push_back(link->builderElement);
            if (link->builderElement != element && link->conections.size() == 1) circuit.exit = link->builderElement;
        }
    }
    FilterInvalidCircuits();
}

std::shared_ptr<Circuit> CircuitController::GetCircuit(const BuilderElement& element) const {
    for (auto& circuit : circuitList)
        if (IsInChain(*circuit, &element)) return circuit;
    return nullptr;
}

bool CircuitController::IsCircuitElement(const BuilderElement& element) {
    return element.dogObject && element.dogObject->IsUsableInCircuit();
}

Circuit::CircuitElement CircuitController::GetCircuitElementConnected(BuilderElement& element) const {
    Circuit::CircuitElement link{&element};
    for (auto& other : builderController->BuilderElementInGridSet())
        if (link.conections.size() < 2 && other.Get() != &element && other->PlacementGrid == element.PlacementGrid &&
            IsCircuitElement(*other) && AreConnected(element, *other))
            link.conections.push_back(other);
    return link;
}

// There is no next element at the exit, and where the chain runs into itself.
std::optional<Circuit::CircuitElement> CircuitController::GetNextCircuitElement(const Circuit& circuit) const {
    if (circuit.exit) return {};
    for (auto& next : circuit.circuitElementList.back().conections)
        if (!IsInChain(circuit, next.Get())) return GetCircuitElementConnected(*next);
    return {};
}

bool CircuitController::AreConnected(const BuilderElement& a, const BuilderElement& b) const {
    using enum DogSize;
    for (auto size : {Large, MediumLarge, Medium, MediumSmall, Small, All})
        for (auto& ofA : InteractionPointsOf(a, size))
            for (auto& ofB : InteractionPointsOf(b, size))
                if (HasMinDistance(ofA->Position(), ofB->Position()) &&
                    IsValidPosition(Mix(ofA->Position(), ofB->Position(), 0.5f)))
                    return true;
    return false;
}

bool CircuitController::HasMinDistance(Vector3 a, Vector3 b) const {
    float square = (a - b).SquaredLength();
    return square * square < maxDistanceBetweenElements;
}

bool CircuitController::IsValidPosition(Vector3 position) const {
    float reach = checkAvailablePositionRadius;
    return std::ranges::none_of(The<Colliders>().CastBall({position, {0, 0, 1}}, reach, reach, layerMask),
                                [](const RayHit& hit) {
                                    auto* element = hit.collider->Host().Find<BuilderElement>();
                                    return element && !IsCircuitElement(*element);
                                });
}

void CircuitController::FilterInvalidCircuits() {
    for (auto& circuit : std::vector(circuitList)) {
        auto isOpen = [&](const Ref<BuilderElement>& end) {
            auto* point = end ? GetEnterPoint(*circuit, *end, DogSize::Medium) : nullptr;
            return point && IsValidPosition(point->Position());
        };
        if (!isOpen(circuit->enter) || !isOpen(circuit->exit)) RemoveCircuit(circuit);
    }
}

void CircuitController::RemoveCircuit(const std::shared_ptr<Circuit>& circuit) {
    std::erase_if(elementsInCircuit, [&](auto& element) { return IsInChain(*circuit, element.Get()); });
    std::erase(circuitList, circuit);
}

}    // namespace game
