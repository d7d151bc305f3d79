#pragma once

#include "engine/base/Object.h"
#include "engine/motion/AnimatorTable.h"

#include <span>

namespace engine {

class SceneObject;

// Puts the children of an animated object where the poses of its states want them. A child that no pose of the moment
// names stays where it is; one that a blended pose stops naming goes back to where it was at first.
class Posing {
public:
    struct Layer {
        const AnimatorTable::State *state, *before;    // there is none before unless it is still blended
        double time, timeBefore;
        float progress, weight;
    };

    void Apply(SceneObject& root, std::span<const Layer> layers);

private:
    struct Joint {
        std::string child;
        AnimatorTable::Property property;
        Ref<SceneObject> object;
        Vector3 rest;
    };
    Joint& JointOf(SceneObject& root, const AnimatorTable::Track& track);

    std::vector<Joint> joints;
};

}    // namespace engine
