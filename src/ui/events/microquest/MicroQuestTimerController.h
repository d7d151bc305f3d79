#pragma once

#include "data/MicroQuest.h"
#include "engine/scene/SceneObject.h"
#include "ui/popups/PopupTimer.h"

namespace game {

// Counts down the time of a quest, and hides its object when that is over.
class MicroQuestTimerController : public PopupTimer {
public:
    void Init(const MicroQuestEventViewData& quest) {
        PopupTimer::Init(quest.ElementTimeRepeatUIData, quest.eventName);
        HideAtEnd(Host());
    }
    void StartTimer() { Host().Active(true); }    // it runs whenever it can be seen
};

}    // namespace game
