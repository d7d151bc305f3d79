#pragma once

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

#include <cstdint>

namespace engine {

// The kinds of ground. A walker names those that it may enter by a mask.
enum class NavArea { Walkable, Circuit };
using AreaMask = std::uint16_t;
constexpr AreaMask allAreas = 0xffff;
constexpr AreaMask MaskOf(NavArea area) { return static_cast<AreaMask>(1 << static_cast<int>(area)); }

// The widest walkable ground that hangs together, without what obstacles shut off from it.
constexpr AreaMask openGround = 1 << 15;

// A rectangle on the ground that turns and grows with its object. It counts when a surface is built while it works.
class NavMeshVolume : public Component {
public:
    NavMeshVolume() = default;
    explicit NavMeshVolume(Vector3 size, Vector3 centre = {}) : size(size), centre(centre) {}

    Vector3 size{1, 1, 1}, centre;    // in the object's own space; heights mean nothing
};

// Where one can walk. It belongs to the surface above it in the tree.
class NavMeshGround : public NavMeshVolume {
public:
    using NavMeshVolume::NavMeshVolume;
};

// Where one can't walk. Walkers keep their radius away from it.
class NavMeshObstacle : public NavMeshVolume {
public:
    using NavMeshVolume::NavMeshVolume;
};

// Ground of another kind, also where an obstacle lies: the way through a tunnel. To join the ground around an obstacle
// it has to reach farther than a walker's radius beyond it.
class NavMeshPassage : public NavMeshVolume {
public:
    using NavMeshVolume::NavMeshVolume;

    NavArea area = NavArea::Circuit;
};

}    // namespace engine
