#pragma once

#include "home/dogs/machine/BaseDogState.h"

namespace game {

// Comes up to another dog from behind, and sniffs at it.
class TwoDogsInteractionSourceState : public BaseDogState {
public:
    enum class Params { Dog };    // a Ref<DogController>

    void Enter(const Parameters& parameters) override;
    void Exit(NodeFSMState* nextState) override;

    DogMoveType moveType = DogMoveType::Run;
    bool ready = false;    // it has got behind the other

private:
    void Sniff();

    Ref<DogController> otherDog;
};

// The dog that is going to be sniffed at stops, and goes on with whatever its exit leads to.
class TwoDogsInteractionTargetState : public BaseDogState {
public:
    enum class Params { Dog, MeetingPoint, MeetingRotationPoint, InteractionType };

    void Enter(const Parameters& parameters) override;
    void Exit(NodeFSMState* nextState) override;

    int interactionType = 0;
};

// Knows which dogs are busy with each other, if somebody tells it: no state does. A dog is in one pair at most.
class DogsInteractionManager {
public:
    struct DogsInteractionData {
        Ref<DogController> DogControllerA, DogControllerB;
        int interactionType = 0;
        Vector3 positionToMove;
    };

    void AddInteractionBetweenDogs(DogController& a, DogController& b, int interactionType);
    bool ExistInteractionWithDog(const DogController& dog) const { return GetInteractionWithDog(dog) != nullptr; }
    const DogsInteractionData* GetInteractionWithDog(const DogController& dog) const;
    void RemoveInteractionBetweenDogs(const DogController& a, const DogController& b);    // a's pair, or else b's
    void ClearList() { dogsInteractionDataList.clear(); }

private:
    std::vector<DogsInteractionData> dogsInteractionDataList;
};

}    // namespace game
