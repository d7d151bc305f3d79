#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

namespace engine {

// A part of an instrument's sound: its pitch and loudness relative to the note's own, and the seconds in which it dies
// away. One with 0 seconds holds for as long as the note. High notes die away sooner, but not their noise: the times
// are those of a C4.
struct Partial {
    float ratio = 0, level = 0, seconds = 0;
};

struct Instrument {
    std::string_view name;
    float attack, release;    // seconds before it is loud, and after the note's length until it is silent
    float vibrato;            // in half tones
    Partial noise;            // a hiss around this partial's pitch
    std::array<Partial, 7> partials;
};

const Instrument* FindInstrument(std::string_view name);

struct Note {
    const Instrument* instrument;
    float from, to;    // Hz
    float start, length;
    float volume, side;    // from -1 on the left to 1 on the right
};

// Notes at their times, from which samples are made.
struct Score {
    static constexpr int sampleRate = 32000;
    static constexpr float echo = 0.4f;    // seconds for which the room answers

    std::vector<Note> notes;      // in the order in which they start
    double length = 0;            // in seconds; what rings on after the last note counts too, unless the score repeats
    bool repeats = false;         // its end leads into its beginning
    std::optional<float> gain;    // as measured below, if it is known

    // The factor with which every score comes out equally loud, whatever the volumes of its notes add up to. It is
    // played through in silence for that, which takes some tenths of a second for a long tune. Any thread may ask.
    float MeasureGain() const;
};

// A note while it sounds. It makes its samples block by block, when they are due: long notes would take megabytes.
class Voice {
public:
    static constexpr std::size_t block = 32;    // samples for which pitch and loudness are worked out at once

    Voice(const Note& note, std::size_t start);
    void MakeBlock();    // the next one, at full loudness

    std::size_t start, end;    // in samples
    std::array<float, 2> volumes;
    std::array<float, block> samples;

private:
    struct Tone {
        float level = 0, fading = 1;    // for each block
        float phase = 0;
    };
    static Tone ToneOf(const Partial& partial, float slowness);
    float PitchAt(float time) const;    // in turns for each sample
    float LoudnessAt(std::size_t sample) const;
    void Add(float& phase, float turns, float from, float to);
    void AddNoise(float turns, float from, float to);

    const Note* note;
    std::size_t made = 0;
    std::array<Tone, std::tuple_size_v<decltype(Instrument::partials)>> tones;
    Tone noise;
    std::uint32_t bits = 1;
    float low = 0, band = 0;    // the state of the noise's filter
};

// A score while it is played. It makes its samples when they are due, and holds only the notes that sound.
class Performance {
public:
    Performance(const Score& score, bool loops);    // the score has to outlast it

    // Adds what comes next, left and right in turns. After its end that is nothing.
    void AddTo(std::span<float> samples, float gain);
    bool IsOver() const { return !loops && now >= length; }

private:
    // What a small room with soft walls makes of a sound: echoes of echoes, each duller than the one before.
    struct Room {
        void Answer(std::span<float> sound);
        std::array<std::size_t, 4> delays;                                    // in samples, the longest last
        std::vector<float> echoes = std::vector<float>(delays.back() + 1);    // the latest last
    };

    void StartNotes(std::size_t count);
    void Play(std::span<float> samples, float gain);

    const Score& score;
    bool loops;
    std::size_t length, now = 0;    // in samples of one side; the time goes on from round to round
    std::size_t nextNote = 0;
    std::vector<Voice> voices;
    std::array<Room, 2> rooms{Room{{907, 1123, 1433, 1801}}, Room{{953, 1181, 1381, 1867}}};
};

}    // namespace engine
