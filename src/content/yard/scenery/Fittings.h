#pragma once

#include "content/yard/scenery/Site.h"

// Fences, lamps and other built things that stand in more than one part of the yard.
namespace game::yard {

// Pieces of borders, each this long along x.
inline constexpr float piece = 2;
Shape PicketFence();
Shape RailFence();
Shape Hedge();
Shape FlowerBorder();
Shape StoneWall();

Shape Bench();
Shape LampPost();
Shape Signpost();
Shape Barrel();
Shape Crate();
Shape Bridge();    // without its deck, which is laid on the ground; along x
Shape GardenGate();

Shape Planks(Rect area);                     // on the ground, each along z
Shape Wheel(float radius, Colour colour);    // around the z axis

}    // namespace game::yard
