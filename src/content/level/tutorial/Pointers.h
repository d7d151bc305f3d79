#pragma once

#include "data/Engine.h"
#include "engine/ui/Area.h"

#include <string>
#include <vector>

// What shows the player where to touch, in a level's tutorial and in those of the yard. Each is built into an element,
// with its tip at the middle of that.
namespace game {

struct Gesture {
    std::string trigger;    // of the animator
    Vector3 slide;          // none for a tap
};

void MakeHand(SceneObject& element, const std::vector<Gesture>& gestures);
void MakeArrow(SceneObject& element);    // it points down, and bounces

}    // namespace game
