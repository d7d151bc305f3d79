#pragma once

#include "home/builder/elements/BuilderElement3D.h"

namespace game {

// What every object of the yard has, whatever it looks like.
struct ElementFrame {
    BuilderElement3D& element;
    SceneObject& model;    // is lifted, dropped and squashed: all that is seen goes below it, and nothing else
};

// Makes the root an element, with a box for fingers that is as high as given, and with its placement animations. The
// root lies on the ground at the centre of the footprint, whose x runs along x and whose y along z.
ElementFrame AddElementFrame(SceneObject& root, GridCell dimensions, float height);

}    // namespace game
