#include "SoundSource.h"

#include "engine/base/Clock.h"
#include "engine/base/Process.h"

#include <limits>

namespace engine {

void SoundSource::Play() {
    Stop();
    if (!clip || !IsWorking()) return;
    end = loops ? std::numeric_limits<double>::infinity() : The<Clock>().RealNow() + clip->Length();
    play = The<Sounds>().Start(*clip, loops, Loudness());
}

void SoundSource::Stop() {
    if (play) std::exchange(play, nullptr)->isStopped = true;
    end = 0;
}

bool SoundSource::IsPlaying() const { return end > The<Clock>().RealNow(); }

void SoundSource::PlayOnce(const SoundClip& other, float loudness) {
    if (IsWorking() && !muted) The<Sounds>().Start(other, false, loudness);
}

void SoundSource::Volume(float value) {
    volume = value;
    if (play) play->volume = Loudness();
}

void SoundSource::Mute(bool value) {
    muted = value;
    Volume(volume);
}

}    // namespace engine
