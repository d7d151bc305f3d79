#pragma once

#include "content/yard/YardLogic.h"

namespace game {

class DogsController;

// The dogs' manager with its balloons, input and the welcome of a new dog. The savegame's dogs come with each load of
// the yard. The root has to stay at the world's origin.
DogsController& AddYardDogs(engine::SceneObject& root, const YardLogic& yard);

}    // namespace game
