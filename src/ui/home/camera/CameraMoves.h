#pragma once

#include "data/Engine.h"
#include "engine/base/Math.h"

#include <cstdint>

namespace engine {
class Camera;
class VirtualCamera;
struct Gesture;
struct Pinch;
}    // namespace engine

// What the controllers of the yard's cameras have in common.
namespace game {

enum class UnderFinger { Nothing, Ground, BuilderElement };
UnderFinger WhatIsUnder(const Camera& camera, const Gesture& drag, std::uint32_t layerMask);    // where it began

// The distance of the fingers before, as a multiple of that now, less 1: below 0 while they spread. It is 0 where they
// lie on one point.
float PinchedBy(const Pinch& pinch);

// One that was held back by its confines instead returns to where the real camera is, so that it never drifts off.
void MoveWithinConfines(VirtualCamera& camera, Vector3 move, const Camera& real);

}    // namespace game
