#include "content/home/events/EventScreens.h"

namespace game {

void RegisterPassTemplates() {}

void AddPassToHud(HomeUIController&) {}

}    // namespace game
