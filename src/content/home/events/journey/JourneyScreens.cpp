#include "content/home/events/EventScreens.h"

namespace game {

void RegisterJourneyTemplates() {}

void AddJourneyToHud(HomeUIController&) {}

}    // namespace game
