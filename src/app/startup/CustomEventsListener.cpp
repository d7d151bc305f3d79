#include "app/startup/CustomEventsListener.h"

#include "app/events/GameEvents.h"
#include "app/services/ServiceLocator.h"
#include "services/save/SavegameManagerService.h"
#include "services/sound/SoundPlayerService.h"

namespace game {

void CustomEventsListener::Init() {
    Answer<OnlineCountdownTimeEndedEvent>(*this, &CustomEventsListener::OnlineModeCountdownEnded);
    Answer<UpdateCheckpointSinglePlayerEvent>(*this, &CustomEventsListener::UpdateCheckpoint);
    Answer<game::PostSoundEvent>(*this, &CustomEventsListener::PostSoundEvent);
}

void CustomEventsListener::OnlineModeCountdownEnded() {
    auto& progress = Service<SavegameManagerService>();
    progress.Savegame()->haveToCheckIfPlayerHasWon = true;
    progress.Save();
}

void CustomEventsListener::UpdateCheckpoint(const UpdateCheckpointSinglePlayerEvent& playerEvent) {
    auto& progress = Service<SavegameManagerService>();
    progress.LevelQuestEventData().currentCheckpointLevelId = playerEvent.checkpoint;
    progress.Save();
}

void CustomEventsListener::PostSoundEvent(const game::PostSoundEvent& playerEvent) {
    Service<SoundPlayerService>().SoundListener().PostEvent(playerEvent.soundName);
}

}    // namespace game
