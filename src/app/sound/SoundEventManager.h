#pragma once

#include "app/sound/ISoundEventListener.h"
#include "app/sound/SoundManagerConfiguration.h"
#include "engine/motion/Tween.h"
#include "engine/sound/SoundSource.h"

namespace game {

// Looks sound events up in the table of tracks and plays them on three emitters.
class SoundEventManager : public ISoundEventListener, public ISoundEventConfigurable {
public:
    static constexpr double Duration = 0.5;    // seconds of every fade

    struct EmitterActor {
        Ref<SoundSource> Emitter;
        const TrackConfiguration* LastPlayedTrack = nullptr;
        Tween fade;    // to silence, before another track begins, or back from it
    };

    SoundEventManager(TrackTable tracks, SoundSource& music, SoundSource& effects, SoundSource& ambient);

    bool PostEvent(std::string_view key, const SoundParameters& parameters) override;
    void Configure(const SoundParameters& parameters) override;

    const EmitterActor& MusicSoundEmitter() const { return music; }
    const EmitterActor& AmbientSoundEmitter() const { return ambient; }
    const EmitterActor& SfxEmitter() const { return effects; }
    const TrackTable& Tracks() const { return tracks; }

private:
    EmitterActor& EmitterOf(const TrackConfiguration& track);
    void Start(EmitterActor& emitter, const TrackConfiguration& track, const SoundClip& clip, float volume);

    const TrackTable tracks;
    std::map<const TrackConfiguration*, double> startedAt;    // in real time
    EmitterActor music, effects, ambient;
};

}    // namespace game
