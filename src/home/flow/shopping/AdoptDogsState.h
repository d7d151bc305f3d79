#pragma once

#include "home/flow/states/BaseHomeState.h"

namespace game {

class AdoptDogsPopup;
struct Dog;

// Shows the breeds, and adopts the one that the player chooses and names.
class AdoptDogsState : public BaseHomeState {
public:
    enum class Params { ContinueWithOpenedPanels };    // back from the message about missing coins

    void Enter(const Parameters& parameters) override;
    void Exit(FSMState* nextState) override;

    void ReturnToYard() const;    // for whoever takes the popup away

private:
    void AddEventsToAdoptPopup();
    void OnDogAdoptedHandler(const Dog& dog);

    Ref<AdoptDogsPopup> adoptDogsPopup;
};

}    // namespace game
