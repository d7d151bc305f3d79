#pragma once

#include "engine/scene/Component.h"

#include <memory>
#include <vector>

namespace engine {

// What a clip of a timeline does to the object of its track.
class TimelineBehaviour {
public:
    virtual ~TimelineBehaviour() = default;

    // In every frame while the timeline plays: the weight is 1 within the clip and 0 outside it. The object may be gone.
    virtual void ProcessFrame(SceneObject* bound, float weight) const = 0;
};

struct TimelineClip {
    double start = 0, length = 1;    // seconds
    std::shared_ptr<const TimelineBehaviour> behaviour;
};

struct TimelineTrack {
    Ref<SceneObject> binding;
    std::vector<TimelineClip> clips;
};

// A scripted scene: plays its tracks side by side, once, in game time.
class Timeline : public Component {
public:
    std::vector<TimelineTrack> tracks;

    RoutineHandle Play();    // from the beginning

private:
    Routine Run();
};

}    // namespace engine
