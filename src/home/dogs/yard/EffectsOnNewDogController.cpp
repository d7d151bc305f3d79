#include "EffectsOnNewDogController.h"

#include "app/sound/ISoundEventListener.h"
#include "engine/drawing/Particles.h"
#include "engine/scene/SceneObject.h"
#include "home/dogs/yard/DogsController.h"

namespace game {

static void SetOff(SceneObject& effect) {
    effect.Active(true);
    for (auto* particles : effect.FindAllBelow<Particles>())
        particles->Play();    // it is still active from the last dog
}

void EffectsOnNewDogController::OnEnable() {
    adoptions = dogsController->OnNewDogAdopted.Subscribe(this, &EffectsOnNewDogController::Celebrate);
}

void EffectsOnNewDogController::Celebrate() {
    SetOff(*confetti);
    for (auto& firework : fireworks) SetOff(*firework);
    PostSound("TileRocket");
}

}    // namespace game
