#pragma once

#include "data/Engine.h"
#include "engine/rig/Timeline.h"

namespace game {

// For scripted scenes: takes the track's dog out of its own control for as long as a clip lasts, or gives it back.
class DogEnablerBehavior : public TimelineBehaviour {
public:
    explicit DogEnablerBehavior(bool enableController) : enableController(enableController) {}
    void ProcessFrame(SceneObject* bound, float weight) const override;

    bool enableController;
};

struct DogEnablerClip : TimelineClip {
    DogEnablerClip(double start, double length, bool enableController)
        : TimelineClip{start, length, std::make_shared<DogEnablerBehavior>(enableController)} {}
};

using DogEnablerTrack = TimelineTrack;    // bound to a dog's object

}    // namespace game
