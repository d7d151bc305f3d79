#pragma once

#include "app/nodes/NodeFSMState.h"
#include "home/dogs/objects/DogObjects.h"

// The nodes of a dog's graph that find something for the state whose port they are connected to.
namespace game {

class DogFSM;

class DogNode : public SimpleNodeFSM {
public:
    DogFSM& dogFsm() const;

    NodePort output{this};

protected:
    // A random object of that kind among the placed elements that belong to no circuit.
    template<class T> Ref<T> AnyObjectWithin(float distance) const;
};

// The nearest other dog that has nothing to do, as a Ref<DogController>.
class NearDog : public DogNode {
public:
    std::any GetValue(const NodePort& asking) override;

    float maxDistance = 10;
};

class RandomBuilderElement : public DogNode {
public:
    std::any GetValue(const NodePort&) override;

    float maxDistance = 15;
    Ref<DogInteractableObject> result;
};

class RandomSimpleCircuitElement : public DogNode {
public:
    std::any GetValue(const NodePort&) override;

    float maxDistance = 15;
    Ref<DogCircuitElement> result;
};

class RandomCircuit : public DogNode {
public:
    std::any GetValue(const NodePort&) override;

    std::shared_ptr<Circuit> result;
};

}    // namespace game
