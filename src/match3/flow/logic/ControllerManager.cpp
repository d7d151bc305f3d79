/*
 * Initialises the controllers in list order, each of them once, so a later call takes in just the
 * new ones.
 */
#include "ControllerManager.h"

namespace game {

void ControllerManager::LoadControllers() {
    // Goes over a copy, so a controller may change the list while it is initialised.
    for (auto& controller : std::vector(controllers)) {
        if (!controller || controller->initialized) continue;
        controller->InitializeController();
        controller->initialized = true;
    }
}

}    // namespace game
