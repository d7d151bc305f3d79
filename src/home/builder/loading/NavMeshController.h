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
    // One surface after the other, over some frames. Every call has its own completion.
    void RefreshNavMesh(std::function<void()> onComplete = {});
    void RefreshAtOnce();    // takes longer than a frame

    std::vector<Ref<NavMeshSurface>> surfaces;

private:
    Routine Refresh(std::function<void()> onComplete);
};

// The same for one surface and at once, as the answer to an UpdateNavMeshSurfaceEvent.
class GardenContentMeshSurfaceController : public Component {
public:
    void UpdateNavMesh();

    Ref<NavMeshSurface> navMeshSurface;
};

}    // namespace game
