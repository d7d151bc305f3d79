#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <string_view>
#include <vector>

namespace engine {

// A part of an instrument's sound: its pitch and loudness beside the note's own, and the seconds in which it dies away.
// One with 0 seconds holds for as long as the note. High notes die away sooner, but not their noise: the times are those
// of a C4.
struct Partial {
    float ratio = 0, level = 0, seconds = 0;
};

struct Instrument {
    std::string_view name;
    float attack, release;    // seconds before it is loud, and after the note's length until it is silent
    float vibrato;            // in half tones
    Partial noise;            // around its pitch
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

    std::vector<Note> notes;
    double length = 0;       // in seconds, what rings on included
    bool repeats = false;    // what rings on is heard at the beginning

    // Left and right in turns. Every score comes out equally loud, whatever the volumes of its notes add up to. This
    // takes some hundredths of a second for a long tune, and may be done by any thread.
    std::vector<std::int16_t> Render() const;
};

}    // namespace engine
