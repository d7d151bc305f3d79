#pragma once

#include "app/popups/BasePopup.h"
#include "data/MicroQuest.h"

namespace engine {
class Image;
class Label;
class ScrollView;
}    // namespace engine

namespace game {

class MicroquestRewardCounterView;
class MicroQuestRewardInfoItemView;
class MicroQuestTimerController;
class MicroQuestViewFacade;

// Tells how a quest is played. It is shown and hidden together with its parent, which covers the ladder of prizes.
class MicroQuestInnerInfoWindow : public Component {
public:
    void Initialize(const std::string& titleTerm, const std::string& descriptionTerm, const Sprite* picture);
    void OpenPopUp() { Host().Parent()->Active(true); }
    void CancelPopup() { Host().Parent()->Active(false); }
    bool IsOpen() const { return Host().Parent()->IsActive(); }

    Ref<Label> title, description;
    Ref<Image> illustration;
};

// All prizes of a quest, how far the player has come and how much time is left. It cancels itself when that is over.
class MicroQuestInfoRewardsPopup : public BasePopup {
public:
    enum class CounterPositionValue { First, Middle, Last };

    // To be called when the popup is already shown: the ladder has to be laid out before it can be scrolled.
    void Init(const std::vector<MicroQuestEventDataRewards>& rewards, const MicroQuestEventViewData& viewData,
              MicroQuestInitialTupleValue initialValue, int currentLevel, const MicroQuestInnerInfoData& innerInfo);
    void GoToLevelInfo() { OnPlayButtonPressed.Raise(*this); }
    void ScrollTo(const SceneObject& target);

    Event<BasePopup&> OnPlayButtonPressed;    // the opener closes it

    Ref<Label> titleText;
    Ref<MicroQuestInnerInfoWindow> microQuestInnerInfoWindow;
    Ref<MicroQuestTimerController> microQuestTimerController;
    Ref<MicroQuestViewFacade> microQuestViewFacade;
    Ref<ScrollView> scrollRect;
    Ref<MicroQuestRewardInfoItemView> rowTemplate;
    std::array<Ref<MicroquestRewardCounterView>, 3> counterSpriteList;    // by CounterPositionValue

    void OnBackKey() override;

private:
    void ShowLadder(const std::vector<MicroQuestEventDataRewards>& rewards, int currentLevel);

    std::vector<Ref<SceneObject>> rows;
};

}    // namespace game
