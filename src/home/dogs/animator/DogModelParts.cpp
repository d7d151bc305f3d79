#include "DogModelParts.h"

#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"

namespace game {

void DogPivot::UpdatePosition() {
    if (!follow) return;
    eulerAngles.y = follow->WorldRotation().Angles().y;
    auto turn = Rotation::Of(eulerAngles);
    Host().WorldRotation(turn);
    Host().Position(follow->Position() + turn * pivot);
}

void DogLayerWeightOverride::OnCreate() {
    animator = Host().FindBelow<Animator>();
    if (animator) layerIndex = animator->LayerIndex(layerName);
}

void DogLayerWeightOverride::OnFrame() {
    if (animator && layerIndex >= 0) animator->LayerWeight(layerIndex, weight);
}

}    // namespace game
