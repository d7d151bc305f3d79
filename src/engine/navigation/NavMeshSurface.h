#pragma once

#include "engine/scene/Component.h"

#include <memory>

namespace engine {

class NavTiles;

// Level ground to walk on, at the height of its object: every `NavMeshGround` below it, with the obstacles and passages
// of all scenes. It is empty until it is first built, and knows of changes only when it is built again.
class NavMeshSurface : public Component {
public:
    NavMeshSurface();
    NavMeshSurface(const NavMeshSurface& other);
    ~NavMeshSurface() override;

    float agentRadius = 0.3f;

    void BuildNavMesh();    // at once

    // To be awaited: builds a little in each frame, and ends in a later one. Until then the old ways hold.
    RoutineHandle UpdateNavMesh();

    void OnEnable() override;
    void OnDisable() override;

private:
    friend class NavMesh;
    Routine Update();
    void Survey();
    void Publish();

    std::unique_ptr<NavTiles> tiles;
};

}    // namespace engine
