#include "content/home/events/EventScreens.h"

namespace game {

void RegisterRoadMapTemplates() {}

void AddRoadMapToHud(HomeUIController&) {}

}    // namespace game
