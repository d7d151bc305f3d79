#pragma once

#include "engine/scene/Component.h"
#include "engine/sound/Sounds.h"

namespace engine {

// Plays one clip at a time, and any number of short ones over it. It knows by the clock when its clip ends, so the game
// runs the same without a device; a muted source plays on unheard.
class SoundSource : public Component {
public:
    const SoundClip* clip = nullptr;
    bool loops = false;

    void Play();    // from the beginning
    void Stop();
    bool IsPlaying() const;

    // Plays another clip over whatever plays, at this loudness and not at the source's volume. It neither stops
    // the source's clip nor counts as playing.
    void PlayOnce(const SoundClip& other, float loudness = 1);

    float Volume() const { return volume; }
    void Volume(float value);
    bool IsMuted() const { return muted; }
    void Mute(bool value);

    void OnDisable() override { Stop(); }

private:
    float Loudness() const { return muted ? 0 : volume; }

    float volume = 1;
    bool muted = false;
    std::shared_ptr<Mixer::Controls> play;
    double end = 0;    // in real time
};

}    // namespace engine
