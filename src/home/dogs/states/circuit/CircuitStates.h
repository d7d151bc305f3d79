#pragma once

#include "home/builder/circuits/Circuit.h"
#include "home/dogs/machine/BaseDogState.h"
#include "home/dogs/objects/DogObjects.h"

namespace game {

// Runs the dog through the circuit that it has claimed: the state sends the dog to one link, and is entered again once
// the dog has played there. The run ends after the last link, or at one that is gone, out of reach or in use.
class DogNewCircuitState : public BaseDogElementInteractionState {
public:
    using CircuitDirection = Circuit::CircuitDirection;
    enum class Params { Circuit, CircuitDirection };    // the second isn't read: the circuit knows its direction

    static Parameters TableFor(const std::shared_ptr<Circuit>& circuit);
    void Enter(const Parameters& parameters) override;

private:
    bool GoToLink(const std::shared_ptr<Circuit>& circuit);

    std::ptrdiff_t indexInCircuit = 0;
};

// Runs through a whole circuit of the older `CircuitController` by itself. Several dogs may follow each other.
class DogCircuitState : public BaseDogElementInteractionState {
public:
    void Enter(const Parameters& parameters) override;
    void Exit(NodeFSMState* nextState) override;
    bool IsCancellable() const override { return cancelable; }

    NodePort circuitIn{this};    // overrules the target in the parameters

private:
    void OnAtEntry();
    void NextElement();
    void FinishElement();
    void Cross(DogCircuitElement& link, const DogCircuitElement* before);
    void Use(DogInteractableObject& object);
    void StepTo(const SceneObject* point, std::function<void()> then);
    void EndAction();

    std::shared_ptr<Circuit> circuit;
    Ref<BuilderElement> builderElementEnter;
    Ref<AbstractDogObject> currentObject;
    std::optional<DogInteractableAction> currentAction;
    int index = 0;
    bool cancelable = true;
};

// Crosses one link that stands by itself.
class DogEnterCircuitElementState : public BaseDogElementInteractionState {
public:
    void Enter(const Parameters& parameters) override;
    void Exit(NodeFSMState* nextState) override;
    void TryCancel() override;
    bool IsCancellable() const override { return cancellable; }

    NodePort dogCircuitElementIn{this};    // overrules the target in the parameters

private:
    void GoIn(Vector3 end);

    Ref<DogCircuitElement> dogCircuitElement;
    bool cancellable = true;
};

}    // namespace game
