#pragma once

#include "app/nodes/NodeFSMState.h"
#include "data/DogConfiguration.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

#include <variant>

namespace game {

class AbstractDogObject;
class BuilderController;
class BuilderElement;
class Circuit;
class DogController;
class DogFSM;

enum class DogExitReason {
    CircuitNotFound,
    CurrentDogIn,
    CannotReachPoint,
    ObjectNotCatchable,
    NoInteractablePoints,
    NotCancelable,
    Successfull
};

// Something that a dog does. Its move, and all that it began `During` its visit, end when it is left.
class BaseDogState : public NodeFSMState {
public:
    using ExitReasonType = DogExitReason;
    enum class Params { WaitUntilNextState };    // float, seconds

    void Enter(const Parameters& parameters) override;
    void Exit(NodeFSMState* nextState) override;
    virtual void TryCancel() {}
    virtual bool IsCancellable() const { return true; }

    void ExitCurrentState(ExitReasonType reason);

    DogFSM& dogFSM() const;
    DogController& dogController() const;
    BuilderController& builderController() const;

    ExitReasonType exitReasonState = ExitReasonType::Successfull;

protected:
    static constexpr double turnSeconds = 0.15;

    void During(Connection connection) { connections += std::move(connection); }
    void During(Tween tween) { tweens.push_back(std::move(tween)); }
    std::function<void()> Leaving(ExitReasonType reason = ExitReasonType::Successfull);
    void TurnTowards(Vector3 point, std::function<void()> then = {});

private:
    Connections connections;
    std::vector<Tween> tweens;
};

// A state that leads on at once. Whoever gave an order is told here that it is over.
class EndInterruptionAction : public BaseDogState {
public:
    void Enter(const Parameters& parameters) override;
};

// A state in which a dog goes to a thing of the yard. Its events are for whoever shows the dog's thoughts.
class BaseDogElementInteractionState : public BaseDogState {
public:
    // The target is a shared_ptr<Circuit>, a Ref<BuilderElement> or a Ref<AbstractDogObject>. An order is the player's.
    enum class Params { Target, Order, MoveType };
    using Thing = std::variant<BuilderElement*, Circuit*>;

    void Enter(const Parameters& parameters) override;
    void Exit(NodeFSMState* nextState) override;
    void StartObjectInteraction(Thing thing) { OnEnterInteractionState.Raise(dogController(), thing); }

    static DogMoveType GetMoveType(const Parameters& table) { return table.Get(Params::MoveType, DogMoveType::Normal); }
    static bool IsOrder(const Parameters& table) { return table.Get(Params::Order, false); }

    static inline Event<DogController&, Thing> OnEnterInteractionState;
    static inline Event<DogController&, ExitReasonType> OnExitInteractionState;

protected:
    template<class T> static T* TargetOf(const Parameters& table) {
        return dynamic_cast<T*>(table.Get<Ref<AbstractDogObject>>(Params::Target).Get());
    }

    // Whether the dog may use the object. On the player's order another dog gives way, if it can.
    bool TakeOver(AbstractDogObject* object, bool isOrder);
    void LetGo(AbstractDogObject* object);    // does nothing for another dog's object
};

}    // namespace game
