#pragma once

#include "data/Engine.h"
#include "engine/motion/AnimatorTable.h"

namespace game {

// How far apart two dogs stand that greet each other, and so where a dog's "ToyBone" rests.
constexpr float greetingDistance = 1.4f;

// What the animators of all breeds share.
std::shared_ptr<const AnimatorTable> YardDogAnimations();
std::shared_ptr<const AnimatorTable> PopupDogAnimations();

}    // namespace game
