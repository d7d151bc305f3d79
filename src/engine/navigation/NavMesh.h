#pragma once

#include "engine/navigation/NavMeshVolume.h"

#include <optional>
#include <vector>

namespace engine {

class NavMeshSurface;

enum class PathStatus {
    Complete,
    Partial,    // it ends as near to the target as one can get
    Invalid     // the start or the target lies off the surface
};

struct NavMeshPath {
    std::vector<Vector3> corners;    // from the start to the end
    PathStatus status = PathStatus::Invalid;

    bool IsComplete() const { return status == PathStatus::Complete; }
    float Length() const;
};

// Finds ways over the working surfaces: The<NavMesh>(). No way leads from one surface to another.
class NavMesh {
public:
    // A point that lies no farther than this beside the surface stands for the nearest one on it.
    static constexpr float snapDistance = 1.5f;

    std::optional<Vector3> NearestPoint(Vector3 point, AreaMask areas = allAreas, float reach = snapDistance) const;
    NavMeshPath CalculatePath(Vector3 from, Vector3 to, AreaMask areas = allAreas) const;

    int Revision() const { return revision; }    // changes whenever a surface does

private:
    friend class NavMeshSurface;

    std::vector<NavMeshSurface*> surfaces;
    int revision = 0;
};

}    // namespace engine
