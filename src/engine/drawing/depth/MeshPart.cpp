#include "MeshPart.h"

#include "engine/scene/SceneObject.h"

namespace engine {

void FindParts(std::span<const MeshRenderer* const> renderers, std::vector<MeshPart>& parts) {
    parts.clear();
    std::vector<const MeshRenderer*> bodies;    // above the renderer at hand
    const SceneObject* parent = nullptr;        // of the last renderer: thousands may share one
    Matrix parentPlace;
    for (auto* renderer : renderers) {
        auto& host = renderer->Host();
        while (!bodies.empty() && !host.IsBelow(bodies.back()->Host())) bodies.pop_back();
        if (bodies.empty() || !renderer->joints.empty()) bodies.push_back(renderer);

        auto look = MeshLook::Of(renderer->material, bodies.back()->material);
        if (!renderer->mesh || look.alpha <= 0) continue;
        if (std::exchange(parent, host.Parent()) != host.Parent()) parentPlace = parent ? parent->ToWorld() : Matrix();
        parts.push_back({renderer, bodies.back(), parentPlace * host.ToParent(), look});
    }
}

}    // namespace engine
