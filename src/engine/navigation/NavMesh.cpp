#include "NavMesh.h"

#include "engine/navigation/NavMeshSurface.h"
#include "engine/navigation/NavTiles.h"

namespace engine {

float NavMeshPath::Length() const {
    float length = 0;
    for (std::size_t i = 1; i < corners.size(); ++i) length += (corners[i] - corners[i - 1]).Length();
    return length;
}

std::optional<Vector3> NavMesh::NearestPoint(Vector3 point, AreaMask areas, float reach) const {
    for (auto* surface : surfaces)
        if (surface->tiles)
            if (auto nearest = surface->tiles->NearestPoint(point, areas, reach)) return nearest;
    return {};
}

NavMeshPath NavMesh::CalculatePath(Vector3 from, Vector3 to, AreaMask areas) const {
    for (auto* surface : surfaces)
        if (surface->tiles)
            if (auto path = surface->tiles->FindPath(from, to, areas); path.status != PathStatus::Invalid) return path;
    return {};
}

}    // namespace engine
