#pragma once

#include "data/MicroQuest.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Label;
}

namespace game {

// Counts down the time of a quest, and hides its object when that is over.
class MicroQuestTimerController : public Component {
public:
    void Init(const MicroQuestEventViewData& viewData) { microQuestEventViewData = viewData; }
    void StartTimer();    // it runs whenever it can be seen

    Event<> OnTimeEnded;

    Ref<Label> timerText;

    void OnEnable() override;

private:
    Routine CountDown();

    std::optional<MicroQuestEventViewData> microQuestEventViewData;
    RoutineHandle countdown;
};

}    // namespace game
