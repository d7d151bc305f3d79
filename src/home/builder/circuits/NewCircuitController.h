#pragma once

#include "home/builder/circuits/Circuit.h"
#include "home/builder/elements/BuilderElement3D.h"

namespace game {

class BuilderController;

// By which of their ends two elements touch.
struct AdjacencyInfo {
    Ref<BuilderElement3D> builderElement1;
    BuilderElement3D::EntryPointType adjacentEntryPoint1{};
    Ref<BuilderElement3D> builderElement2;
    BuilderElement3D::EntryPointType adjacentEntryPoint2{};
};

// Finds the yard's circuits. Two elements are linked where the cell under an end of one lies next to that under an end
// of the other, and a chain with exactly two loose ends is a circuit. It stands beside the builder.
class NewCircuitController : public Component {
public:
    using Circuits = std::vector<std::shared_ptr<Circuit>>;
    using Links = std::vector<BuilderElement3D*>;
    struct EntryPoint {
        Vector3 position;
        RelativePosition side = RelativePosition::Back;
    };

    void SearchCircuits();                                              // after the yard has changed
    bool WouldBePartOfValidCircuit(BuilderElement3D& element) const;    // if it stood where it is; changes nothing
    void Remove(const BuilderElement3D& element);                       // one that is sold

    std::shared_ptr<Circuit> GetCircuit(const BuilderElement* element) const;    // both return null if there is none
    std::shared_ptr<Circuit> GetCircuit(const Ref<DogController>& dog) const;
    // The indices of the circuits that contain any of these elements, in the order of these elements.
    std::vector<std::size_t> GetCircuits(const Links& elements) const;
    Links GetAdjacentCircuitElements(BuilderElement3D& element) const;    // in the order of their placement
    static std::optional<AdjacencyInfo> AreAdjacents(BuilderElement3D& a, BuilderElement3D& b);
    EntryPoint GetEntryPointPosition(BuilderElement3D& end) const;    // its free side

    Circuits circuitList;
    std::vector<Ref<BuilderElement3D>> elementsInCircuit;    // of all circuits

    void OnCreate() override;

private:
    Links PlacedLinks() const;

    Ref<BuilderController> builderController;
};

}    // namespace game
