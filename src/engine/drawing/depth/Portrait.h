#pragma once

#include "engine/drawing/Pixels.h"

namespace engine {

class SceneObject;

// The meshes of a tree, which may be a template, with depth and outlines on a transparent picture. The area is what it
// shows of the plane that the viewer faces, in units along the viewer's axes from the world's origin; its height decides
// the scale. What isn't active or enabled below the root is left out, and so is ground.
Pixels DrawPortrait(const SceneObject& root, Rotation viewer, Rect area, int width, int height);

}    // namespace engine
