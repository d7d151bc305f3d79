#include "Portrait.h"

#include "engine/drawing/depth/MovingBodies.h"
#include "engine/scene/SceneObject.h"

namespace engine {

Pixels DrawPortrait(const SceneObject& root, Rotation viewer, Rect area, int width, int height) {
    std::vector<const MeshRenderer*> renderers;
    for (auto* renderer : root.FindAllBelow<MeshRenderer>())
        if (renderer->IsEnabled()) renderers.push_back(renderer);
    return DrawPortrait(renderers, viewer, area, width, height, true);
}

Pixels DrawPortrait(std::span<const MeshRenderer* const> renderers, Rotation viewer, Rect area, int width, int height,
                    bool exact) {
    std::vector<MeshPart> parts;
    FindParts(renderers, parts);
    std::vector<const MeshPart*> all;
    for (auto& part : parts) all.push_back(&part);

    Zoom zoom{static_cast<float>(height) / area.size.y};
    int x = width / 2 - static_cast<int>(std::lround(area.Centre().x * zoom.scale));
    int y = height / 2 + static_cast<int>(std::lround(area.Centre().y * zoom.scale));
    ViewSpace view(viewer, false);
    Pixels picture(width, height);
    SoftwareSurface surface(picture);
    MovingBodies().Draw(all, {view, zoom, Box{0, 0, width, height}.Moved(-x, -y), exact}, {}, surface, x, y);
    return picture;
}

}    // namespace engine
