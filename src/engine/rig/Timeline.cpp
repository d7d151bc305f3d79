#include "Timeline.h"

#include "engine/base/Clock.h"
#include "engine/base/Process.h"
#include "engine/scene/SceneObject.h"

namespace engine {

RoutineHandle Timeline::Play() {
    StopRoutines();
    return StartRoutine(Run());
}

Routine Timeline::Run() {
    const double began = The<Clock>().Now();
    for (;; co_await NextFrame{}) {
        double time = The<Clock>().Now() - began + Clock::tolerance;
        bool goesOn = false;
        for (auto& track : tracks)
            for (auto& clip : track.clips) {
                bool isOver = time >= clip.start + clip.length;
                clip.behaviour->ProcessFrame(track.binding.Get(), time >= clip.start && !isOver ? 1 : 0);
                goesOn |= !isOver;
            }
        if (!goesOn) co_return;
    }
}

}    // namespace engine
