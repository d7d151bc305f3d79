#pragma once

#include "home/dogs/states/play/AnimatedState.h"

namespace game {

// One dog's side of a greeting: it runs to its meeting point, turns to the other and waits for it. They play an
// animation together, and then part or chase each other. A dog that is left alone decides again.
class InteractionBetweenDogsState : public AnimatedDogState {
public:
    enum class DogInteractionRole { Passive, Active };
    enum class Params {
        Role,
        OtherDog,    // a Ref<DogController>
        MeetingPoint,
        ForceChaseAfterInteraction,
        PositionToRunAfterInteraction,
        Animation    // the greeting's number, from 1 to `animationCount`
    };
    static constexpr int animationCount = 6;
    static constexpr Vector3 rotationOffsets{90, 0, 180};    // from the passive dog's toy bone to the active dog

    void Enter(const Parameters& parameters) override;
    void Update() override;
    void Exit(NodeFSMState* nextState) override;

    bool Arrived() const;
    bool Ready() const { return Arrived() && properlyOriented; }
    std::optional<Vector3> FindValidPositionBehind(Vector3 origin, Vector3 destination) const;

    bool performingAnimation = false;

private:
    InteractionBetweenDogsState& OtherSide() const;
    bool IsActive() const { return role == DogInteractionRole::Active; }
    bool AreCloseEnough() const;
    void Perform();
    void Chase();

    DogInteractionRole role{};
    Ref<DogController> otherDog;
    Vector3 positionToRunAfterInteraction;
    int chosenGreetingAnimation = 1;
    bool chaseAfterInteraction = false;
    bool hasBegunOrientingProperly = false, properlyOriented = false;
};

}    // namespace game
