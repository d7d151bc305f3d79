#include "Synthesizer.h"

#include "engine/base/Math.h"

namespace engine {

namespace {

constexpr float rate = Score::sampleRate;
constexpr std::size_t stretch = 512;    // samples that are mixed at once: fewer than any echo takes

// clang-format off
constexpr Instrument instruments[] = {
    // Struck and plucked instruments die away by themselves, however long the note is.
    // name     attack  release vibrato noise            partials
    {"marimba", 0.002f, 0.45f, 0,     {4, 0.15f, 0.01f}, {{{1, 1, 0.3f}, {3.93f, 0.25f, 0.07f}, {9.5f, 0.06f, 0.02f}}}},
    {"kalimba", 0.003f, 0.7f,  0,     {5, 0.1f, 0.01f},  {{{1, 1, 0.5f}, {2, 0.12f, 0.3f}, {5.4f, 0.1f, 0.06f}}}},
    {"bell",    0.003f, 1.2f,  0,     {},                {{{1, 1, 0.8f}, {2, 0.25f, 0.6f}, {2.76f, 0.2f, 0.3f},
                                                           {5.4f, 0.08f, 0.15f}}}},
    {"guitar",  0.003f, 0.5f,  0,     {3, 0.1f, 0.01f},  {{{1, 1, 0.55f}, {2, 0.5f, 0.4f}, {3, 0.28f, 0.28f},
                                                           {4, 0.14f, 0.2f}, {5, 0.08f, 0.14f}, {6, 0.04f, 0.1f}}}},
    {"bass",    0.006f, 0.15f, 0,     {},                {{{1, 1, 0.9f}, {2, 0.45f, 0.4f}, {3, 0.15f, 0.2f},
                                                           {4, 0.05f, 0.1f}}}},
    {"wood",    0.001f, 0.2f,  0,     {2, 0.3f, 0.008f}, {{{1, 1, 0.05f}, {2.6f, 0.3f, 0.02f}}}},
    {"drum",    0.003f, 0.3f,  0,     {6, 0.1f, 0.01f},  {{{1, 1, 0.12f}, {1.6f, 0.3f, 0.05f}}}},
    {"shaker",  0.012f, 0.1f,  0,     {1, 1.5f, 0.02f},  {}},
    {"brush",   0.003f, 0.2f,  0,     {1, 1, 0.05f},     {}},
    // Blown and sung instruments sound for as long as the note.
    {"flute",   0.05f,  0.12f, 0.12f, {2, 0.06f},        {{{1, 1}, {2, 0.16f}, {3, 0.06f}}}},
    {"pop",     0.004f, 0.05f, 0,     {},                {{{1, 1}, {2, 0.1f}}}},
    {"strings", 0.25f,  0.6f,  0.05f, {},                {{{0.997f, 0.5f}, {1.003f, 0.5f}, {1.996f, 0.2f},
                                                           {2.005f, 0.2f}, {3, 0.12f}, {4.01f, 0.05f}}}},
    {"bark",    0.015f, 0.08f, 0,     {3, 0.5f, 0.1f},   {{{1, 0.6f}, {2, 1}, {3, 0.8f}, {4, 0.4f}, {5, 0.25f},
                                                           {6, 0.12f}, {7, 0.06f}}}},
    {"air",     0.1f,   0.3f,  0,     {1, 1},            {}},
    {"water",   1.5f,   1.5f,  0,     {1, 1},            {}},
};
// clang-format on

// The sine of a number of turns, from 0 on. It is off by about a thousandth, and costs a tenth of the exact one.
float Sine(float turns) {
    float x = turns - static_cast<float>(static_cast<int>(turns)) - 0.5f;
    float arch = x * (8 - 16 * std::abs(x));
    return -arch * (0.775f + 0.225f * std::abs(arch));
}

}    // namespace

const Instrument* FindInstrument(std::string_view name) {
    auto found = std::ranges::find(instruments, name, &Instrument::name);
    return found == std::end(instruments) ? nullptr : found;
}

// The gain follows from the greatest loudness within any 50 ms and from the highest peak. Low notes count less, as the
// ear makes less of them.
float Score::MeasureGain() const {
    constexpr std::size_t window = sampleRate / 20;
    constexpr double overlap = 3;    // seconds in which the end of a tune may ring on into its beginning
    Performance performance(*this, repeats);
    float heard = 0.0001f, peak = 0.0001f;
    std::array<float, 2> lows{};
    for (double time = 0; time < length + (repeats ? overlap : 0); time += window / rate) {
        std::array<float, 2 * window> samples{};
        performance.AddTo(samples, 1);
        std::array<float, 2> sums{};
        for (std::size_t i = 0; i < samples.size(); ++i) {
            float& low = lows[i % 2];
            low += 0.18f * (samples[i] - low);
            sums[i % 2] += (samples[i] - low) * (samples[i] - low);
            peak = std::max(peak, std::abs(samples[i]));
        }
        heard = std::max(heard, std::sqrt(std::max(sums[0], sums[1]) / window));
    }
    return std::min(0.11f / heard, 0.9f / peak);
}

// ---- A note while it sounds

Voice::Voice(const Note& note, std::size_t start)
    : start(start),
      end(start + static_cast<std::size_t>((note.length + note.instrument->release) * rate) / block * block),
      volumes{note.volume * std::min(1 - note.side, 1.0f), note.volume * std::min(1 + note.side, 1.0f)},
      note(&note),
      noise(ToneOf(note.instrument->noise, 1)) {
    const float slowness = std::sqrt(261.6f / note.from);
    for (std::size_t i = 0; i < tones.size(); ++i) tones[i] = ToneOf(note.instrument->partials[i], slowness);
}

Voice::Tone Voice::ToneOf(const Partial& partial, float slowness) {
    float seconds = partial.seconds * slowness;
    return {partial.level, seconds > 0 ? std::exp(-float{block} / (rate * seconds)) : 1};
}

float Voice::PitchAt(float time) const {
    float shake = note->instrument->vibrato * Sine(5.5f * time) * std::min(time, 1.0f);
    float way = std::min(time / std::max(note->length, 0.001f), 1.0f);
    return (note->from == note->to ? note->from : note->from * std::pow(note->to / note->from, way)) *
           (1 + 0.059f * shake) / rate;
}

float Voice::LoudnessAt(std::size_t sample) const {
    if (start + sample >= end) return 0;
    float time = static_cast<float>(sample) / rate, after = std::max(time - note->length, 0.0f);
    float fall = std::max(1 - after / note->instrument->release, 0.0f);
    return std::min(time / note->instrument->attack, 1.0f) * fall * fall;
}

void Voice::MakeBlock() {
    samples.fill(0);
    const float pitch = PitchAt(static_cast<float>(made) / rate);
    const float from = LoudnessAt(made), to = LoudnessAt(made += block);
    auto fade = [&](Tone& tone, const Partial& partial, auto add) {
        if (tone.level <= 0.0005f) return;
        add(pitch * partial.ratio, from * tone.level, to * tone.level * tone.fading);
        tone.level *= tone.fading;
    };
    for (std::size_t i = 0; i < tones.size(); ++i)
        fade(tones[i], note->instrument->partials[i], [&](auto... part) { Add(tones[i].phase, part...); });
    fade(noise, note->instrument->noise, [&](auto... part) { AddNoise(part...); });
}

void Voice::Add(float& phase, float turns, float from, float to) {
    if (turns > 0.45f) return;    // too high for the sample rate
    const float before = phase;
    for (std::size_t i = 0; i < block; ++i) {
        float step = static_cast<float>(i);
        samples[i] += Mix(from, to, step / block) * Sine(before + turns * step);
    }
    phase += turns * block;
    phase -= std::floor(phase);
}

void Voice::AddNoise(float turns, float from, float to) {
    float tuning = 2 * std::sin(pi * std::min(turns, 0.18f));
    for (std::size_t i = 0; i < block; ++i) {
        bits = bits * 1664525 + 1013904223;
        low += tuning * band;
        band += tuning * (static_cast<float>(bits >> 8) / 8388608 - 1 - low - 0.7f * band);
        samples[i] += Mix(from, to, static_cast<float>(i) / block) * band;
    }
}

// ---- Playing

Performance::Performance(const Score& score, bool loops)
    : score(score),
      loops(loops),
      length(std::max(std::llround(score.length * Score::sampleRate), 1LL)) {}

void Performance::AddTo(std::span<float> samples, float gain) {
    while (samples.size() >= 2 && !IsOver()) {
        auto count = std::min({samples.size() / 2, stretch, length - now % length});    // never across the score's end
        StartNotes(count);
        Play(samples.first(2 * count), gain);
        samples = samples.subspan(2 * count);
        now += count;
        std::erase_if(voices, [&](auto& voice) { return voice.end <= now; });
    }
}

void Performance::StartNotes(std::size_t count) {
    auto round = now - now % length;
    if (round == now) nextNote = 0;
    for (; nextNote < score.notes.size(); ++nextNote) {
        auto& note = score.notes[nextNote];
        auto start = round + static_cast<std::size_t>(note.start * rate);
        if (start >= now + count) break;
        voices.emplace_back(note, start);
    }
}

void Performance::Play(std::span<float> samples, float gain) {
    constexpr float ending = Score::echo * rate / 2;    // in which what doesn't repeat fades away
    auto count = samples.size() / 2;
    auto left = static_cast<float>(length - 1 - now % length);
    std::array<std::array<float, stretch>, 2> sounds{};
    for (auto& voice : voices)
        for (auto time = std::max(now, voice.start), end = std::min(now + count, voice.end); time < end;) {
            auto first = (time - voice.start) % Voice::block;
            if (first == 0) voice.MakeBlock();
            auto last = std::min(Voice::block, first + end - time);
            for (std::size_t side = 0; side < 2; ++side)
                for (auto i = first; i < last; ++i)
                    sounds[side][time - now + i - first] += voice.volumes[side] * voice.samples[i];
            time += last - first;
        }
    for (std::size_t side = 0; side < 2; ++side) {
        auto& sound = sounds[side];
        rooms[side].Answer(std::span(sound).first(count));
        for (std::size_t i = 0; i < count; ++i) {
            float fade = score.repeats ? 1 : std::min((left - static_cast<float>(i)) / ending, 1.0f);
            samples[2 * i + side] += sound[i] * gain * fade;
        }
    }
}

void Performance::Room::Answer(std::span<float> sound) {
    constexpr std::array strengths{0.12f, -0.12f, 0.11f, -0.11f};
    constexpr float silence = 1e-9f;    // ever smaller numbers would be slow to work with
    std::array<float, stretch> next;
    std::ranges::copy(sound, next.begin());
    for (std::size_t wall = 0; wall < delays.size(); ++wall) {
        const float* back = &echoes[echoes.size() - delays[wall] - 1];
        for (std::size_t i = 0; i < sound.size(); ++i) next[i] += strengths[wall] * (back[i] + back[i + 1]);
    }
    auto latest = std::shift_left(echoes.begin(), echoes.end(), std::ssize(sound));
    for (std::size_t i = 0; i < sound.size(); ++i) {
        *latest++ = std::abs(next[i]) < silence ? 0 : next[i];
        sound[i] = 0.8f * sound[i] + 0.2f * next[i];
    }
}

}    // namespace engine
