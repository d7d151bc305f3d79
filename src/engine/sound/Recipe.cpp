#include "Recipe.h"

#include "engine/base/Math.h"
#include "engine/base/Strings.h"

namespace engine {

static constexpr float longestSound = 200;    // seconds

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
    return octave && *octave >= 0 && *octave < 10
               ? 440 * std::exp2((halfTones - 9) / 12.0f + static_cast<float>(*octave - 4))
               : 0;
}

namespace {

// Cuts the sign and the number behind it off the word. Without the sign the number is 1.
std::optional<float> TakeNumber(std::string& word, char sign) {
    auto place = word.find(sign);
    if (place == std::string::npos) return 1;
    auto number = ParseNumber(std::string_view(word).substr(place + 1));
    word.resize(place);
    return number && *number > 0 && *number < 1000 ? std::optional(static_cast<float>(*number)) : std::nullopt;
}

// Plays one track into the score.
class Player {
public:
    Player(const Recipe& recipe, const Track& track, Score& score, Problems& problems)
        : recipe(recipe),
          track(track),
          score(score),
          problems(problems),
          instrument(FindInstrument(track.instrument)) {
        if (instrument) Play(track.notes, true);
        else problems.push_back("there is no instrument \"" + track.instrument + "\"");
        score.length = std::max(score.length, recipe.repeats ? time : end);
    }

private:
    void Play(const std::string& notes, bool hasPhrases) {
        for (auto& word : Split(notes, ' ')) {
            if (word.empty()) continue;
            auto rest = word;
            auto times = TakeNumber(rest, '*'), beats = TakeNumber(rest, ':');
            auto phrase = hasPhrases ? recipe.phrases.find(rest) : recipe.phrases.end();
            bool works = times && beats;
            for (int i = 0; works && i < static_cast<int>(*times); ++i)
                if (phrase != recipe.phrases.end()) Play(phrase->second, false);
                else works = PlayChord(rest, *beats * 60 / recipe.beatsPerMinute);
            if (!works) problems.push_back("\"" + word + "\" is no note");
        }
    }

    bool PlayChord(const std::string& chord, float length) {
        if (time + length > longestSound) return false;
        if (chord != "-")
            for (auto& tone : Split(chord, '+')) {
                auto ends = Split(tone, '>');
                float from = Frequency(ends.front()), to = Frequency(ends.back());
                if (from == 0 || to == 0) return false;
                // The notes of a tune vary a little in time and loudness, as if a person played them.
                float chance = recipe.repeats ? std::fmod(static_cast<float>(++count) * 0.618f, 1.0f) : 0;
                score.notes.push_back({instrument, from, to, static_cast<float>(time) + 0.006f * chance, length,
                                       track.volume * (1 - 0.25f * chance), track.side});
            }
        time += length;
        end = time + instrument->release + Score::echo;
        return true;
    }

    const Recipe& recipe;
    const Track& track;
    Score& score;
    Problems& problems;
    const Instrument* instrument;
    double time = 0, end = 0;
    int count = 0;
};

}    // namespace

Score Recipe::Compose(Problems& problems) const {
    Score score{.repeats = repeats, .gain = gain};
    if (beatsPerMinute >= 20 && beatsPerMinute <= 2000)
        for (auto& track : tracks) Player(*this, track, score, problems);
    else problems.push_back("there are from 20 to 2000 beats a minute");
    std::ranges::stable_sort(score.notes, {}, &Note::start);
    return score;
}

}    // namespace engine
