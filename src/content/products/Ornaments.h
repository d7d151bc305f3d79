#pragma once

#include "content/products/Palette.h"
#include "data/Engine.h"
#include "engine/drawing/shapes/Solids.h"

// Small things that many models of the yard have in common.
namespace game::ornaments {

// ---- Signs: around the origin, flat, and seen from the front (-z)

Contour BoneContour(float length);
Contour HeartContour(float width);
Shape Decal(const Contour& contour, Colour colour);    // lies just in front of z = 0, so that it shows on a wall there
Shape PawPrint(float width, Colour colour);
Shape Window(float width, float height, Colour frame);

// ---- Things: they stand on the origin

Shape Bone(float length, Colour colour = palette::cream);    // lies along x, around the origin
Shape Pillow(Vector3 size, const Paint& paint, int sides = 16);
Shape Log(float length, float radius);    // lies along x, around the origin
Shape Rock(float radius, int seed, Colour colour = palette::stone);
Shape Flag(float height, Colour colour);
Shape Bunting(Vector3 from, Vector3 to, int pennants);
Shape Bird(Colour colour);    // a quarter of a unit long; looks to the front
Shape Butterfly(Colour colour);

// ---- Plants

Shape Blossom(float radius, Colour petals, Colour heart = palette::yellow);    // looks up
Shape Flower(Vector3 head, float radius, Colour petals);                       // its stem leads from the origin there
Shape Leaf(float length, float width, Colour colour = palette::leaf);          // arches along z
Shape Tuft(float height = 0.2f);

// ---- Buildings: the gable is seen from the front

Contour GableContour(float width, float eaves, float ridge);
// The wall's lower edge has to be the one that leads from its last point to its first.
Contour WithDoorway(Contour wall, float width, float height);
Shape DoorFrame(float width, float height, Colour colour);
Shape TiledRoof(float width, float rise, float depth, Colour colour);    // its eaves are at the origin's height

// ---- Spreading things evenly, without rows

Vector3 OnDisc(int index, int count);    // within a radius of 1, on the ground
Vector3 OnDome(int index, int count);    // on the upper half of a ball of radius 1
Colour Cheerful(int index);              // bright colours in turn

}    // namespace game::ornaments
