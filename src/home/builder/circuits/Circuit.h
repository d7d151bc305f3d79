#pragma once

#include "engine/base/Math.h"
#include "home/builder/elements/BuilderInteractionPoints.h"

#include <map>

namespace game {

class BuilderElement;
class DogController;

// A chain of elements that dogs run through from one end to the other. Every search makes new ones, and a running dog
// keeps its own.
class Circuit {
public:
    enum class CircuitDirection { Forward, Backward };
    struct CircuitElement {
        Ref<BuilderElement> builderElement;
        std::vector<Ref<BuilderElement>> conections;
    };

    // The entry with this index, counted from the given end of circuitElementList. Null without such an entry or end.
    const CircuitElement* GetCircuitElement(const BuilderElement* end, int index) const;

    // The dogs inside, each with the index of the element that it is at.
    void AddDog(const Ref<DogController>& dog) { dogListInCircuit.try_emplace(dog.Id(), 0); }
    void ChangeIndex(const Ref<DogController>& dog, int index) { dogListInCircuit[dog.Id()] = index; }
    void RemoveDog(const Ref<DogController>& dog);
    bool HasDogsInCircuitElementIndex(int index) const;
    void Cancel();

    Ref<BuilderElement> enter, exit;
    RelativePosition enterPosInfo{}, exitPosInfo{};    // the free side of each
    Vector3 enterPosition, exitPosition;
    std::vector<Ref<BuilderElement>> builderElementsInCircuit;    // from enter to exit
    std::vector<CircuitElement> circuitElementList;               // only the older controller fills it

    CircuitDirection currentCircuitDirection = CircuitDirection::Forward;
    Ref<DogController> dogInCircuit;
    Ref<BuilderElement> currentEnterPoint;            // the end by which the dogs inside came
    std::map<std::uint64_t, int> dogListInCircuit;    // by the dogs' ids
    bool firstTimeInCircuit = false;
};

}    // namespace game
