#include "NavMeshController.h"

#include "engine/navigation/NavMeshSurface.h"

namespace game {

void NavMeshController::RefreshNavMesh(std::function<void()> onComplete) {
    StartRoutine(Refresh(std::move(onComplete)));
}

Routine NavMeshController::Refresh(std::function<void()> onComplete) {
    for (auto& surface : std::vector(surfaces))
        if (surface) co_await surface->UpdateNavMesh();
    if (onComplete) onComplete();
}

void NavMeshController::RefreshAtOnce() {
    for (auto& surface : surfaces)
        if (surface) surface->BuildNavMesh();
}

void GardenContentMeshSurfaceController::UpdateNavMesh() { navMeshSurface->BuildNavMesh(); }

}    // namespace game
