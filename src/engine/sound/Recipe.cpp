#include "Recipe.h"

#include "engine/base/Math.h"
#include "engine/base/Strings.h"

#include <array>

namespace engine {

static constexpr float longestSound = 300;    // seconds

float Frequency(std::string_view note) {
    constexpr std::string_view names = "C D EF G A B";
    if (note.size() < 2) return 0;
    auto step = names.find(note[0]);
    if (step == std::string_view::npos || note[0] == ' ') return 0;
    int halfTones = static_cast<int>(step);
    note.remove_prefix(1);
    if (note.starts_with('#')) ++halfTones;
    if (note.starts_with('b')) --halfTones;
    if (note[0] == '#' || note[0] == 'b') note.remove_prefix(1);
    auto octave = ParseInt(note);
    return octave && std::abs(*octave) < 10 ? 440 * std::exp2((halfTones - 9) / 12.0f + static_cast<float>(*octave - 4))
                                            : 0;
}

namespace {

using Wave = float (*)(float phase, float time);    // phase in turns

float Turn(float phase) { return std::sin(2 * pi * phase); }

float Noise(float phase, float) {
    auto bits = static_cast<std::uint32_t>(phase * 16) * 2654435761u;
    bits = (bits ^ bits >> 15) * 2246822519u;
    return static_cast<float>(bits >> 8) / 8388608.0f - 1;
}

struct NamedWave {
    std::string_view name;
    Wave wave;
};
constexpr std::array waves{
    NamedWave{"sine", [](float phase, float) { return Turn(phase); }},
    // The first overtones alone sound softer than sharp edges.
    NamedWave{"triangle", [](float phase, float) { return Turn(phase) - Turn(3 * phase) / 9 + Turn(5 * phase) / 25; }},
    NamedWave{"square", [](float phase, float) { return Turn(phase) + Turn(3 * phase) / 3 + Turn(5 * phase) / 5; }},
    NamedWave{"bell",
              [](float phase, float time) {
                  return Turn(phase) * std::exp(-3 * time) + Turn(2.76f * phase) * std::exp(-9 * time) / 3 +
                         Turn(5.4f * phase) * std::exp(-18 * time) / 5;
              }},
    NamedWave{"noise", Noise},
};

// A mix that grows as sounds are laid on it.
class MixTape {
public:
    explicit MixTape(Problems& problems) : problems(problems) {}

    void Add(const Voice& voice, float from, float to, float start, float length, float ring) {
        auto wave = std::ranges::find(waves, voice.wave, &NamedWave::name);
        if (wave == waves.end()) return problems.push_back("there is no wave \"" + voice.wave + "\"");
        if (!(start >= 0 && length >= 0 && ring >= 0 && start + length + ring < longestSound))
            return problems.push_back("a sound begins or ends out of bounds");
        auto first = static_cast<std::size_t>(start * Recipe::sampleRate);
        auto count = static_cast<std::size_t>((length + ring) * Recipe::sampleRate);
        if (samples.size() < first + count) samples.resize(first + count);
        float phase = 0, pitch = from;
        float glide = std::pow(to / from, 1 / std::max(length * Recipe::sampleRate, 1.0f));
        for (std::size_t i = 0; i < count; ++i) {
            float time = static_cast<float>(i) / Recipe::sampleRate, left = length + ring - time;
            if (time < length) pitch *= glide;
            float shake = voice.vibrato > 0 ? 1 + 0.059f * voice.vibrato * Turn(5.5f * time) : 1;
            phase += pitch * shake / Recipe::sampleRate;
            float level = std::min({1.0f, time / std::max(voice.attack, 0.001f), left / std::max(voice.fade, 0.001f)});
            samples[first + i] += voice.volume * level * wave->wave(phase, time);
        }
    }

    std::vector<float> samples;

private:
    Problems& problems;
};

}    // namespace

static float Play(const Track& track, const Voice& voice, float beat, MixTape& mix, Problems& problems) {
    float time = 0;
    for (auto& word : Split(track.notes, ' ')) {
        if (word.empty()) continue;
        auto parts = Split(word, ':');
        auto beats = parts.size() > 1 ? ParseNumber(parts[1]) : 1.0;
        if (parts.size() > 2 || !beats || !(*beats > 0 && *beats < 1000)) {
            problems.push_back("\"" + word + "\" is no note");
            continue;
        }
        float length = static_cast<float>(*beats) * beat;
        for (auto& note : Split(parts[0], '+')) {
            float pitch = Frequency(note);
            if (pitch > 0) mix.Add(voice, pitch, pitch, time, length, voice.fade);
            else if (note != "-") problems.push_back("\"" + note + "\" is no note");
        }
        time += length;
    }
    return time;
}

std::vector<float> Recipe::Render(Problems& problems) const {
    MixTape mix(problems);
    for (auto& tone : tones) {
        float to = tone.to > 0 ? tone.to : tone.from;
        if (tone.from > 0) mix.Add(tone, tone.from, to, tone.start, tone.length, 0);
        else problems.push_back("a tone needs a pitch above 0");
    }
    float end = 0;
    if (!tracks.empty() && !(beatsPerMinute >= 20 && beatsPerMinute <= 400)) {
        problems.push_back("a tune has from 20 to 400 beats a minute");
        return {};
    }
    for (auto& track : tracks) {
        auto voice = std::ranges::find(voices, track.voice, &Voice::name);
        if (voice == voices.end()) problems.push_back("there is no voice \"" + track.voice + "\"");
        else end = std::max(end, Play(track, *voice, 60 / beatsPerMinute, mix, problems));
    }
    auto& samples = mix.samples;
    if (auto loop = static_cast<std::size_t>(end * sampleRate); loop > 0) {
        for (std::size_t i = loop; i < samples.size(); ++i) samples[(i - loop) % loop] += samples[i];
        samples.resize(loop);
    }
    for (float& sample : samples) sample = std::tanh(sample);    // loud moments are rounded, not cut
    return std::move(samples);
}

}    // namespace engine
