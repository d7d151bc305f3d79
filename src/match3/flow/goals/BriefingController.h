#pragma once

#include "data/Engine.h"
#include "engine/scene/SceneObject.h"

namespace game {

// The briefing of the level screen, which presents the goals before play. From its end on they count.
class BriefingController : public Component {
public:
    void OnBriefingFinishedHandler() {
        if (std::exchange(isOver, true)) return;
        OnBriefingCanvasFinished.Raise();
        if (canvas) canvas->Active(false);
    }
    bool IsOver() const { return isOver; }

    Event<> OnBriefingCanvasFinished;

    Ref<SceneObject> canvas;

private:
    bool isOver = false;
};

}    // namespace game
