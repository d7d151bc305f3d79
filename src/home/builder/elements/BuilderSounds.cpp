#include "BuilderSounds.h"

#include "app/services/ServiceLocator.h"
#include "app/sound/SoundPlayerService.h"

namespace game {

void PostBuilderSound(std::string_view key) {
    if (auto* player = FindService<SoundPlayerService>(); player && player->IsReady())
        player->SoundListener().PostEvent(key);
}

}    // namespace game
