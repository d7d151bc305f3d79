#pragma once

#include "content/yard/YardLogic.h"

namespace engine {
class Scene;
}

namespace game {

class ContextualMenuBuyController;
class ContextualMenuController;
class DogsController;
class GeneratorTrailsSelector;
class HomeHUD;
class HomeUIController;

struct HomeHud {
    HomeUIController& screen;
    HomeHUD& buttons;
    GeneratorTrailsSelector& trails;
    ContextualMenuController& editMenu;
    ContextualMenuBuyController& buyMenu;
};

// All that lies above the yard, with a camera of its own. The yard's camera has to be in the scene already. Nothing of
// it shows before the screen has been initialised and asked to.
HomeHud AddHomeHud(Scene& scene, const YardLogic& yard, DogsController& dogs);

}    // namespace game
