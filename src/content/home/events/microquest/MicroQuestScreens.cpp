#include "content/home/events/EventScreens.h"

namespace game {

void RegisterMicroQuestTemplates() {}

void AddMicroQuestToHud(HomeUIController&) {}

}    // namespace game
