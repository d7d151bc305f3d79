#include "MicroQuestEventService.h"

#include "app/services/ServiceLocator.h"
#include "services/save/SavegameManagerService.h"

namespace game {

bool MicroQuestEventService::IsActive() const {
    return forceActivation ||
           (currentActiveEvent && Service<SavegameManagerService>().MaxLevelWon() >= activationLevel);
}

}    // namespace game
