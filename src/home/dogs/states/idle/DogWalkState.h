#pragma once

#include "home/builder/elements/BuilderInteractionPoints.h"
#include "home/dogs/machine/BaseDogState.h"

namespace game {

// Goes to a point. There the dog plays with the object that it came for, or else stands, sits, lies or sleeps.
class DogWalkState : public BaseDogState {
public:
    enum class Params { Target, MoveType, BuilderElementInfo };    // the last is an optional<BuilderInteractionInfo>

    void Enter(const Parameters& parameters) override;
    void Update() override;
    void Exit(NodeFSMState* nextState) override;

    void ChangeParameters(Vector3 point, DogMoveType moveType, std::optional<BuilderInteractionInfo> builderInfo);
    void ChangeMovementType(DogMoveType moveType);

    static bool IsOpen(Vector3 end);    // whether dogs can play there without first going through the link

    // In seconds
    float maxSecondsAllowedInVerySmallVelocity = 3;
    float minTimeStopped = 3, maxTimeStopped = 8;
    float minTimeInLoopFor3PhaseInteraction = 10, maxTimeInLoopFor3PhaseInteraction = 20;

private:
    bool IsAtPassage() const;
    bool IsPlaceTaken() const;
    bool IsObjectAtHand() const;
    Parameters DrawWait(float longer = 0) const;
    void GiveUp();
    void Settle();
    void Play(BuilderInteractionInfo info);

    Vector3 targetPosition;
    std::optional<BuilderInteractionInfo> builderToInteractAfterArriving;
    float timeSpentInVerySmallVelocity = 0;
    bool walkAudioEventLaunched = false;
};

}    // namespace game
