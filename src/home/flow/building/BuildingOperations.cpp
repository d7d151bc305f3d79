// The home machine's ways into the states that change the yard.

#include "home/builder/elements/BuilderElement.h"
#include "home/flow/HomeFSM.h"

namespace game {

void HomeFSM::AddNewProduct(const ProductInfo& product, std::optional<GridPosition> specificGridPosition) {
    using Params = BuilderBuyState::Params;
    ChangeState(&builderBuyState,
                Parameters{{Params::Product, &product}, {Params::GridPosition, specificGridPosition}});
}

void HomeFSM::Edit(BuilderModeState::Actions action, BuilderElement& element) {
    using Params = BuilderModeState::Params;
    if (currentState != &builderBuyState)
        ChangeState(&builderState, Parameters{{Params::Action, action}, {Params::BuilderElement, Ref(&element)}});
}

void HomeFSM::AddNewDogAndTierUpHappiness(std::shared_ptr<AdoptedDog> adoptedDog) {
    using Params = GetHappinessAndTierUpHappinessLevelState::Params;
    ChangeState(&getHappinessAndTierUpHappinessLevelState, Parameters{{Params::Dog, std::move(adoptedDog)}});
}

void HomeFSM::AddNewProductAndTierUpHappiness(BuilderElement& element) {
    using Params = GetHappinessAndTierUpHappinessLevelState::Params;
    ChangeState(&getHappinessAndTierUpHappinessLevelState, Parameters{{Params::Product, Ref(&element)}});
}

}    // namespace game
