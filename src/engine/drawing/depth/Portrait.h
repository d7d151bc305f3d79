#pragma once

#include "engine/drawing/Pixels.h"

#include <span>

namespace engine {

class MeshRenderer;
class SceneObject;

// The meshes of a tree, which may be a template, with depth and outlines on a transparent picture. The area is what it
// shows of the plane that the viewer faces, in units along the viewer's axes from the world's origin; its height decides
// the scale. What isn't active or enabled below the root is left out, and so is ground.
Pixels DrawPortrait(const SceneObject& root, Rotation viewer, Rect area, int width, int height);

// The same of these renderers, in the order of their tree. Unless it is exact, jointed bodies are as fine as their size
// needs, and a coarser mesh stands in until that one is made.
Pixels DrawPortrait(std::span<const MeshRenderer* const> renderers, Rotation viewer, Rect area, int width, int height,
                    bool exact);

}    // namespace engine
