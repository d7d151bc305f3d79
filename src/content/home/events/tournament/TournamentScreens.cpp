#include "content/home/events/EventScreens.h"

namespace game {

void RegisterTournamentTemplates() {}

void AddTournamentToHud(HomeUIController&) {}

}    // namespace game
