#pragma once

#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/Shading.h"

#include <span>
#include <vector>

namespace engine {

// A mesh renderer as it is in this frame, with what it takes from the body that it is a part of.
struct MeshPart {
    const MeshRenderer* renderer;
    const MeshRenderer* body;    // the uppermost above it, or the nearest with joints: a rider is no part of its seat
    Matrix place;
    MeshLook look;

    bool IsJointed() const { return !body->joints.empty(); }
    bool MayBeBaked() const {
        if (renderer->isGround) return renderer->sortingLayer >= SortingLayer();
        return (renderer->standsStill || body->standsStill) && !IsJointed() && look.alpha >= 1;
    }
};

// Makes a part of each renderer that shows something. The renderers are in the order of the scene.
void FindParts(std::span<const MeshRenderer* const> renderers, std::vector<MeshPart>& parts);

}    // namespace engine
