#include "Sounds.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Process.h"
#include "engine/sound/Recipe.h"

#include <SDL.h>
#include <SDL_mixer.h>

namespace engine {

static constexpr int channelCount = 32;

double SoundClip::Length() const { return static_cast<double>(samples.size()) / Recipe::sampleRate; }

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
           Mix_OpenAudioDevice(Recipe::sampleRate, AUDIO_S16SYS, 1, 1024, nullptr, 0) == 0;
    if (open) Mix_AllocateChannels(channelCount);
    else LogWarning(std::string("[Sounds] The game is silent: ") + SDL_GetError());
}

const SoundClip* Sounds::Load(std::string_view name) {
    auto& clip = clips[std::string(name)];
    if (clip) return clip.get();
    auto file = "sounds/" + std::string(name) + ".json";
    auto content = ReadFile(Process::Current().assetFolder / file);
    auto document = content ? ReadJson(*content) : Document{{}, "the file can't be read"};
    Problems problems;
    Recipe recipe;
    if (document.problem.empty()) Read(document.value, recipe, problems);
    else problems.push_back(document.problem);
    auto samples = recipe.Render(problems);
    for (auto& problem : problems) LogError("[Sounds] " + file + ": " + problem);
    if (samples.empty()) samples.resize(Recipe::sampleRate / 10);

    clip = std::make_unique<SoundClip>(std::string(name));
    clip->samples.reserve(samples.size());
    for (float sample : samples) clip->samples.push_back(static_cast<std::int16_t>(sample * 32767));
    return clip.get();
}

int Sounds::Start(const SoundClip& clip, bool loops, float volume) {
    if (!open) return -1;
    int channel = Mix_GroupAvailable(-1);
    if (channel < 0) return -1;
    // The mixer keeps the address of what it plays: one for each channel.
    static Mix_Chunk playing[channelCount];
    auto bytes = reinterpret_cast<Uint8*>(const_cast<std::int16_t*>(clip.samples.data()));
    playing[channel] = {0, bytes, static_cast<Uint32>(clip.samples.size() * 2), MIX_MAX_VOLUME};
    Volume(channel, volume);
    return Mix_PlayChannel(channel, &playing[channel], loops ? -1 : 0);
}

void Sounds::Stop(int channel) {
    if (open && channel >= 0) Mix_HaltChannel(channel);
}

void Sounds::Volume(int channel, float volume) {
    if (open && channel >= 0) Mix_Volume(channel, static_cast<int>(std::clamp(volume, 0.0f, 1.0f) * MIX_MAX_VOLUME));
}

void Sounds::Pause(bool paused) {
    if (!open) return;
    if (paused) Mix_Pause(-1);
    else Mix_Resume(-1);
}

}    // namespace engine
