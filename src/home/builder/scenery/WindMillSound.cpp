#include "WindMillSound.h"

#include "app/sound/ISoundEventListener.h"
#include "engine/scene/SceneObject.h"

namespace game {

void WindMillSound::UnlockWindMillSound() {
    if (!std::exchange(available, true)) StartRoutine(Creak());
}

Routine WindMillSound::Creak() {
    co_await Seconds{startDelay};
    for (;;) {
        PostSound(commonSoundKey + std::to_string(keyIndex), {{"volume", GetVolume()}});
        UpdateIndex();
        co_await Seconds{soundDuration};
    }
}

float WindMillSound::GetVolume() const {
    Vector3 camera = defaultCameraTransform->Position();
    float distance = (Vector2{camera.x, camera.z} - cameraWindMillReference).Length();
    return std::clamp(baseValue - distance / baseDivisor, 0.05f, 1.0f);
}

void WindMillSound::UpdateIndex() {
    if (soundsOnBank > 1) keyIndex = (keyIndex + 1) % soundsOnBank;
}

}    // namespace game
