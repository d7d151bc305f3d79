#pragma once

#include "content/yard/YardLogic.h"

namespace engine {
class Scene;
}

namespace game {

class DogsController;
class VirtualCameraSelector;

// What makes a home of the yard: the screen above it, and the machine that leads through a visit.
void AddHome(Scene& scene, const YardLogic& yard, DogsController& dogs, VirtualCameraSelector& cameras);

}    // namespace game
