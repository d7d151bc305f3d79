#pragma once

#include "content/yard/scenery/Site.h"

// What grows and lies about all over the yard.
namespace game::yard {

// Trees, about this high.
inline constexpr float treeHeight = 4.6f;
Shape Oak();
Shape Lime();
Shape Maple();
Shape AppleTree();
Shape CherryTree();
Shape Birch();
Shape Pine();
Shape Spruce();
Shape Palm();
Shape Bamboo();

// Low things: they reach up to a dog's nose, or not much above it.
Shape Bush();
Shape RoseBush();
Shape Hydrangea();
Shape Wildflowers();
Shape Tulips();
Shape Sunflowers();
Shape Reeds();
Shape Fern();
Shape TallGrass();
Shape Toadstools();
Shape Stump();
Shape Boulders();

Shape Toadstool(float height, Colour cap);
Shape Crag(Vector3 size, int seed, Colour rock, Colour top);    // a cliff with a flat top

}    // namespace game::yard
