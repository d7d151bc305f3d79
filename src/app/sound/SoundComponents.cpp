#include "app/sound/SoundComponents.h"

#include "app/sound/ISoundEventListener.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"

namespace game {

void LaunchSoundEvent::Reach(eventLunachedOn moment) {
    if (moment == postEventOn) PostSound(eventName);
}

void ButtonSound::OnEnable() {
    clicks = Host().Need<Button>().AddListener([this] { PostSound(clickEvent); });
}

void SoundMachineStateBehavior::OnStateEnter(Animator&, const StateInfo&) { PostSound(soundOnStateEnter); }

void SoundMachineStateBehavior::OnStateExit(Animator&, const StateInfo&) { PostSound(soundOnStateExit); }

}    // namespace game
