#pragma once

#include "data/Engine.h"
#include "engine/input/Collider.h"

namespace game {

// What a finger means, among the boxes on these layers: the nearest that is seen there. An element is seen where its
// model is, and not through the gaps that its box has as well. Where the finger meets none, the nearest box counts.
std::optional<RayHit> PickInYard(const Camera& camera, Vector2 finger, std::uint32_t layers);

Vector3 GroundUnder(const Camera& camera, Vector2 finger);

}    // namespace game
