#pragma once

namespace engine {
class SceneObject;
}

namespace game {

class DogMapController;
struct Dog;

// A copy of a breed's model, placed and turned as popups show it. The copy is inactive: tell it first what to do, as
// that counts when it is enabled. Null for a breed without a model.
DogMapController* CopyDogModel(const Dog& breed, engine::SceneObject& container, float scale = 200);

}    // namespace game
