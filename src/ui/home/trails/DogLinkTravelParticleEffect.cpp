#include "DogLinkTravelParticleEffect.h"

#include "app/sound/ISoundEventListener.h"
#include "engine/motion/Moves.h"
#include "engine/scene/SceneObject.h"

namespace game {

void DogLinkTravelParticleEffect::Travel(const SceneObject& source, SceneObject& target) {
    Host().Position(source.Position());
    PostSound("Playmode_ParticleTravelButton");
    StartRoutine(TravelTo(&target));
}

Routine DogLinkTravelParticleEffect::TravelTo(Ref<SceneObject> target) {
    co_await EndOfFrame{};
    if (delayTimeTravel > 0) co_await Seconds{delayTimeTravel};
    Tween flight = Move(Host(), target->Position(), timeTravel).Ease(easeType);
    while (flight.IsRunning()) co_await NextFrame{};
    if (destroyDelayTravel > 0) co_await Seconds{destroyDelayTravel};
    Host().Destroy();
    if (OnComplete) OnComplete();
}

}    // namespace game
