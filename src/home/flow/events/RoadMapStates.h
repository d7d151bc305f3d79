#pragma once

#include "home/flow/shopping/Shopping.h"

namespace game {

class RoadMapPopup;

// Shows the road map's button while there is something to take, and hides it afterwards.
class RoadMapCheckState : public BaseHomeState {
public:
    enum class Params { ComeFromBrowsing };

    void Enter(const Parameters& parameters) override;
    bool IsDue() const;    // whether `CheckButtonsState` has to lead to this state
};

// The road map's popup, and the granting of what is taken in it.
class ShowRoadMapState : public BaseBundleState {
public:
    void Enter(const Parameters& parameters) override;
    void ForceUpdateRoadMapPopup();

private:
    void TakePremiumOffer(const std::string& bundleKey);
    void ShowTaken(std::shared_ptr<AdoptedDog> dog);
    void ExitState();

    Ref<RoadMapPopup> roadmapPopup;
};

}    // namespace game
