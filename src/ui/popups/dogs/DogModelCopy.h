#pragma once

namespace engine {
class SceneObject;
}

namespace game {

class DogMapController;
struct Dog;

// A copy of a breed's model, placed and turned as popups show it. It is inactive, for what it is told counts when it is
// enabled. Null for a breed without a model.
DogMapController* CopyDogModel(const Dog& breed, engine::SceneObject& container, float scale = 200);

}    // namespace game
