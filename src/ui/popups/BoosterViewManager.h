#pragma once

#include "data/AssetReferences.h"
#include "data/Engine.h"
#include "data/RewardTypes.h"
#include "ui/popups/BoosterButton.h"
#include "ui/popups/BoosterLockedLevelMessage.h"

namespace game {

class BoostersService;

struct BoosterButtonViewInfo {
    Ref<BoosterButton> boosterButton;
    BoosterType boosterType{};
};

// The row of boosters that the player chooses from before a level. It changes nothing itself: whoever shows it listens.
class BoosterViewManager : public Component {
public:
    void Init(BoostersService& boostersService);    // each time that the row is shown
    BoosterButton& GetBoosterButton(BoosterType boosterType) const;

    Event<BoosterType> OnBuyBooster;    // one was tapped of which there are none left
    Event<BoosterType> OnSelectBooster;

    Ref<SceneObject> selectBoosterText;    // asks to choose one, if any can be chosen
    Template boosterLockedLevelMessage;
    std::vector<BoosterButtonViewInfo> boosterButtonViewList;    // each button and each booster once

private:
    void OnBoosterClick(BoosterButton& button);
    bool CanSelectBooster(BoosterType boosterType) const;

    BoostersService* boostersService = nullptr;
    Ref<BoosterLockedLevelMessage> currentLockedLevelMessage;
    Connections clicks;
};

}    // namespace game
