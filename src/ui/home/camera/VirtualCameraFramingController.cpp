#include "VirtualCameraFramingController.h"

#include "engine/base/Clock.h"
#include "engine/rig/VirtualCamera.h"

namespace game {

void VirtualCameraFramingController::OnFrame() {
    if (!followTarget) return;
    auto* camera = cam->Host().Need<CameraBrain>().ActiveVirtualCamera();
    if (!camera) return;
    auto side = [this](float place) { return place < limit ? -1.0f : place > 1 - limit ? 1.0f : 0.0f; };
    Vector2 seen = cam->ViewportPoint(followTarget->Position());
    float step = speed * The<Clock>().Delta();
    Vector2 push{side(seen.x) * (step + offsetX), side(seen.y) * (step * cam->Aspect() + offsetY)};
    camera->Host().Position(camera->Host().Position() + camera->Shift(push));
}

}    // namespace game
