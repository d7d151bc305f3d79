#pragma once

#include "data/Engine.h"
#include "engine/scene/Component.h"

namespace engine {
class NavMeshSurface;
}

namespace game {

// Works out anew where dogs can walk, after the yard has changed.
class NavMeshController : public Component {
public:
    // Refreshes one surface after the other, over some frames. Calls may overlap: each runs its own `onComplete`.
    void RefreshNavMesh(std::function<void()> onComplete = {});
    // Refreshes all surfaces before it returns. That takes longer than a frame where much is new, as in a yard that has
    // just been loaded.
    void RefreshAtOnce();

    std::vector<Ref<NavMeshSurface>> surfaces;

private:
    Routine Refresh(std::function<void()> onComplete);
};

// Refreshes one surface at once, in answer to an UpdateNavMeshSurfaceEvent.
class GardenContentMeshSurfaceController : public Component {
public:
    void UpdateNavMesh();

    Ref<NavMeshSurface> navMeshSurface;
};

}    // namespace game
