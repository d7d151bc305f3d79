#pragma once

#include "data/Engine.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Animator;
class Area;
class Button;
}    // namespace engine

namespace game {

class EndlessModeRewardProgressionView;

// The end screen of a level won in the endless mode: a chest arrives, and the bar that leads to it grows.
//
//     view.Init();
//     view.Host().Active(true);
//     view.InitializeProgressBar(wins - 1);
//     view.Launch(wins);
//     view.UpdateProgressBar(wins);    // on OnHasMovedCorrectly; OnClaimRewards or OnClose follows the player's tap
//
// When no reward is left there is no bar, and the player may go on as soon as the chest has arrived.
class BH_FinalEndlessModeViewController : public Component {
public:
    void Init();
    void Launch(int levelsCompleted);
    void InitializeProgressBar(int levelsCompleted);    // without animation
    void UpdateProgressBar(int levelsCompleted);
    void SetStatusTapToContinueButton(bool shown);

    void OnChestArrived();    // called by its animation

    Event<> OnHasMovedCorrectly;    // the chest has arrived
    Event<> OnClaimRewards, OnClose;

    Ref<EndlessModeRewardProgressionView> endlessModeRewardProgressionView;
    Ref<Button> tapToContinue, overlayButton;
    Ref<Animator> chestSkeletonGraphic;
    Ref<Area> globalContainerRT, generalChestContainerRT, progressBarContainerRT;

private:
    EndlessModeRewardProgressionView* Bar() const;    // null when no reward is left
    void MoveLayout();
    void Claim() { OnClaimRewards.Raise(); }
    void Continue() { OnClose.Raise(); }

    Connections barEvents;
};

}    // namespace game
