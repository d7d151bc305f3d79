#include "Sounds.h"

#include "engine/base/DataAssets.h"
#include "engine/base/Log.h"
#include "engine/base/Process.h"
#include "engine/sound/Recipe.h"

#include <SDL.h>
#include <SDL_mixer.h>

namespace engine {

const std::vector<std::int16_t>& SoundClip::Samples() const {
    std::call_once(made, [this] { samples = score.Render(); });
    return samples;
}

Sounds::Sounds() = default;

Sounds::~Sounds() {
    if (!open) return;
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void Sounds::OpenDevice() {
    if (open) return;
    // Chunks are handed over as they are, so the device has to take our format.
    open = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 &&
           Mix_OpenAudioDevice(Score::sampleRate, AUDIO_S16SYS, 2, 1024, nullptr, 0) == 0;
    if (open) Mix_AllocateChannels(channelCount);
    else LogWarning(std::string("[Sounds] The game is silent: ") + SDL_GetError());
}

const SoundClip* Sounds::Load(std::string_view name) {
    for (auto& clip : clips)
        if (clip->name == name) return clip.get();
    auto file = "sounds/" + std::string(name) + ".json";
    auto content = ReadAsset(file);
    Recipe recipe;
    auto problems = content ? ReadJson(*content, recipe) : Problems{"the file can't be read"};
    auto score = recipe.Compose(problems);
    for (auto& problem : problems) LogError("[Sounds] " + file + ": " + problem);
    if (score.notes.empty()) score.length = 0.1;
    return clips.emplace_back(std::make_unique<SoundClip>(std::string(name), std::move(score))).get();
}

void Sounds::Prepare() {
    if (!open) return;
    std::vector<const SoundClip*> all;
    for (auto& clip : clips) all.push_back(clip.get());
    preparing = std::jthread([all = std::move(all)](std::stop_token stop) {
        for (auto* clip : all)
            if (!stop.stop_requested()) clip->Samples();
    });
}

int Sounds::Start(const SoundClip& clip, bool loops, float volume) {
    if (!open) return -1;
    int channel = Mix_GroupAvailable(-1);
    if (channel < 0) return -1;
    // The mixer keeps the address of what it plays: one for each channel.
    static Mix_Chunk playing[channelCount];
    auto& samples = clip.Samples();
    auto bytes = reinterpret_cast<Uint8*>(const_cast<std::int16_t*>(samples.data()));
    playing[channel] = {0, bytes, static_cast<Uint32>(samples.size() * sizeof samples[0]), MIX_MAX_VOLUME};
    plays[channel] = ++playCount * channelCount + channel;
    Volume(plays[channel], volume);
    return Mix_PlayChannel(channel, &playing[channel], loops ? -1 : 0) < 0 ? -1 : plays[channel];
}

void Sounds::Stop(int play) {
    if (IsOn(play)) Mix_HaltChannel(play % channelCount);
}

void Sounds::Volume(int play, float volume) {
    auto level = static_cast<int>(std::clamp(volume, 0.0f, 1.0f) * MIX_MAX_VOLUME);
    if (IsOn(play)) Mix_Volume(play % channelCount, level);
}

void Sounds::Pause(bool paused) {
    if (!open) return;
    if (paused) Mix_Pause(-1);
    else Mix_Resume(-1);
}

}    // namespace engine
