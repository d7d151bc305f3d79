#include "CameraMoves.h"

#include "engine/input/Gestures.h"
#include "engine/rig/VirtualCamera.h"
#include "home/builder/building/YardPick.h"
#include "home/builder/elements/BuilderElement.h"

namespace game {

UnderFinger WhatIsUnder(const Camera& camera, const Gesture& drag, std::uint32_t layerMask) {
    auto hit = PickInYard(camera, drag.begunAt, layerMask);
    if (!hit) return UnderFinger::Nothing;
    return hit->collider->Host().Find<BuilderElement>() ? UnderFinger::BuilderElement : UnderFinger::Ground;
}

float PinchedBy(const Pinch& pinch) {
    float before = (pinch.first.before - pinch.second.before).Length();
    float now = (pinch.first.position - pinch.second.position).Length();
    return before > 0 && now > 0 ? before / now - 1 : 0;
}

void MoveWithinConfines(VirtualCamera& camera, Vector3 move, const Camera& real) {
    bool isFree = camera.Correction().Length() < 0.001f;
    camera.Host().Position(isFree ? camera.Host().Position() + move : real.Host().Position());
}

}    // namespace game
