#pragma once

#include "data/DogTypes.h"
#include "data/Engine.h"

#include <string>

namespace engine {
class SceneObject;
}

namespace game {

class DogController;

// What a dog's mind has to know of its model.
struct DogRig {
    DogSize size = DogSize::MediumLarge;
    SceneObject* head = nullptr;    // looks along its z axis
    SceneObject* mouthBone = nullptr;
    // On the ground ahead, pitched by 90 degrees. A dog that greets this one stands there.
    SceneObject* toyBone = nullptr;
    SceneObject* feetBone = nullptr;
    SceneObject* rootBone = nullptr;    // for animations that take the dog along
    float height = 1, length = 1;       // in units of the yard
    std::string specialAnimationSound;
};

// Turns a model that has its animator into a dog of the yard. The root lies at its paws, unscaled, and looks along z.
DogController& AddDogLogic(SceneObject& root, const DogRig& rig);

}    // namespace game
