#pragma once

#include "data/Engine.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"

namespace game {

// Belongs to the animator's state that shows the briefing, and tells when that state is left.
class BriefingWinConditionAnimatorBehaviour : public StateBehaviour {
public:
    static inline Event<> OnBriefingFinished;

    void OnStateExit(Animator&, const StateInfo&) override { OnBriefingFinished.Raise(); }
};

// The briefing of the level screen, which presents the goals before play. From its end on they count.
class BriefingController : public Component {
public:
    void OnBriefingFinishedHandler();
    bool IsOver() const { return isOver; }

    Event<> OnBriefingCanvasFinished;

    Ref<SceneObject> canvas;    // its animator gets the trigger "Show" when the game starts

    void OnEnable() override;
    void OnDisable() override { moments.Disconnect(); }

private:
    Connections moments;
    bool isOver = false;
};

}    // namespace game
