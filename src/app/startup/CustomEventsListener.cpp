#include "app/startup/CustomEventsListener.h"

#include "app/events/GameEvents.h"
#include "app/services/ServiceLocator.h"
#include "liveops/levelquest/LevelQuestEventService.h"
#include "services/sound/SoundPlayerService.h"
#include "services/tournament/TournamentParticipation.h"

namespace game {

void CustomEventsListener::Init() {
    Answer<OnlineCountdownTimeEndedEvent>(*this, &CustomEventsListener::OnlineModeCountdownEnded);
    Answer<UpdateCheckpointSinglePlayerEvent>(*this, &CustomEventsListener::UpdateCheckpoint);
    Answer<game::PostSoundEvent>(*this, &CustomEventsListener::PostSoundEvent);
}

void CustomEventsListener::OnlineModeCountdownEnded() { The<TournamentParticipation>().HourHasEnded(); }

void CustomEventsListener::UpdateCheckpoint(const UpdateCheckpointSinglePlayerEvent& playerEvent) {
    Service<LevelQuestEventService>().OverrideCheckpointId(playerEvent.checkpoint);
}

void CustomEventsListener::PostSoundEvent(const game::PostSoundEvent& playerEvent) {
    Service<SoundPlayerService>().SoundListener().PostEvent(playerEvent.soundName);
}

}    // namespace game
