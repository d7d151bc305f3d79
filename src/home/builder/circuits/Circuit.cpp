#include "Circuit.h"

namespace game {

const Circuit::CircuitElement* Circuit::GetCircuitElement(const BuilderElement* end, int index) const {
    if (index < 0 || index >= std::ssize(circuitElementList)) return nullptr;
    if (circuitElementList.front().builderElement.Get() == end) return &circuitElementList.begin()[index];
    if (circuitElementList.back().builderElement.Get() == end) return &circuitElementList.rbegin()[index];
    return nullptr;
}

void Circuit::RemoveDog(const Ref<DogController>& dog) {
    dogListInCircuit.erase(dog.Id());
    if (dogListInCircuit.empty()) currentEnterPoint = nullptr;
}

bool Circuit::HasDogsInCircuitElementIndex(int index) const {
    return std::ranges::any_of(dogListInCircuit, [&](auto& dog) { return dog.second == index; });
}

void Circuit::Cancel() {
    dogInCircuit = nullptr;
    firstTimeInCircuit = false;
}

}    // namespace game
