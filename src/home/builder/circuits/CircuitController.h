#pragma once

#include "home/builder/circuits/Circuit.h"

#include <optional>

namespace game {

class BuilderController;

// The older finder of circuits, which links elements by their interaction points instead of by cells. The older dog
// states ask it where to enter; no flow runs its search. It stands beside the builder.
class CircuitController : public Component {
public:
    BuilderElement* GetBuilderElementEnter(const Circuit& circuit, Vector3 point) const;    // the nearer end
    // The end's point that lies farthest from the next element. Null for the circuits of the newer controller.
    SceneObject* GetEnterPoint(const Circuit& circuit, const BuilderElement& end, DogSize size) const;

    void SearchCircuits();
    std::shared_ptr<Circuit> GetCircuit(const BuilderElement& element) const;

    std::vector<std::shared_ptr<Circuit>> circuitList;
    std::vector<Ref<BuilderElement>> elementsInCircuit;

    float maxDistanceBetweenElements = 0.5f;    // is compared with the fourth power of a distance
    float checkAvailablePositionRadius = 0.25f;
    std::uint32_t layerMask = 0;    // of what can be in the way

    void OnCreate() override;

private:
    static bool IsCircuitElement(const BuilderElement& element);
    Circuit::CircuitElement GetCircuitElementConnected(BuilderElement& element) const;
    std::optional<Circuit::CircuitElement> GetNextCircuitElement(const Circuit& circuit) const;
    bool AreConnected(const BuilderElement& a, const BuilderElement& b) const;
    bool HasMinDistance(Vector3 a, Vector3 b) const;
    bool IsValidPosition(Vector3 position) const;
    void FilterInvalidCircuits();
    void RemoveCircuit(const std::shared_ptr<Circuit>& circuit);

    Ref<BuilderController> builderController;
};

}    // namespace game
