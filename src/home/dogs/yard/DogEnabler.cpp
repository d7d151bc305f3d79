#include "DogEnabler.h"

#include "engine/scene/SceneObject.h"
#include "home/dogs/actor/DogController.h"
#include "home/dogs/machine/DogFSM.h"

namespace game {

void DogEnablerBehavior::ProcessFrame(SceneObject* bound, float weight) const {
    if (weight <= 0 || !bound) return;
    auto& dog = bound->Need<DogController>();
    dog.Enabled(enableController);
    dog.DogFsm().Enabled(enableController);
    dog.navMeshAgent->Enabled(enableController);
    if (!enableController) dog.navMeshAgent->Warp(bound->Position());
}

}    // namespace game
