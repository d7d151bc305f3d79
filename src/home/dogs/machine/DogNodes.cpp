#include "DogNodes.h"

#include "engine/scene/SceneObject.h"
#include "home/builder/building/BuilderController.h"
#include "home/builder/circuits/NewCircuitController.h"
#include "home/dogs/actor/DogController.h"
#include "home/dogs/machine/DogChance.h"
#include "home/dogs/machine/DogFSM.h"
#include "home/dogs/yard/DogsController.h"

namespace game {

DogFSM& DogNode::dogFsm() const { return static_cast<DogFSM&>(*fsm); }

template<class T> Ref<T> DogNode::AnyObjectWithin(float distance) const {
    auto& machine = dogFsm();
    std::vector<T*> candidates;
    for (auto& element : machine.builderController->BuilderElementInGridSet())
        if (auto* object = dynamic_cast<T*>(element->dogObject.Get());
            object && !machine.circuitController->GetCircuit(element.Get()) &&
            (element->Host().Position() - machine.Host().Position()).Length() < distance)
            candidates.push_back(object);
    return DrawOne(candidates);
}

std::any NearDog::GetValue(const NodePort& asking) {
    Ref<DogController> nearest;
    auto* state = dynamic_cast<BaseDogState*>(asking.node.Get());
    if (!state) return nearest;
    auto& asker = state->dogController();
    float least = maxDistance * maxDistance;
    for (auto& dog : dogFsm().dogsController->currentDogs) {
        if (dog.Get() == &asker || !dog->DogFsm().CanCancelCurrentState() || dog->currentCircuit ||
            dog->currentBuilderElementInteraction || dog->interactsWith)
            continue;
        if (float distance = (dog->Host().Position() - asker.Host().Position()).SquaredLength(); distance < least) {
            least = distance;
            nearest = dog;
        }
    }
    return nearest;
}

std::any RandomBuilderElement::GetValue(const NodePort&) {
    return result = AnyObjectWithin<DogInteractableObject>(maxDistance);
}

std::any RandomSimpleCircuitElement::GetValue(const NodePort&) {
    return result = AnyObjectWithin<DogCircuitElement>(maxDistance);
}

std::any RandomCircuit::GetValue(const NodePort&) { return result = DrawOne(dogFsm().circuitController->circuitList); }

}    // namespace game
