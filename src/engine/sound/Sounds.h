#pragma once

#include "engine/sound/Synthesizer.h"

#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

namespace engine {

// A sound that is made from its recipe. Clips stay until the process ends, so plain pointers name them.
class SoundClip {
public:
    SoundClip(std::string name, Score score) : name(std::move(name)), score(std::move(score)) {}

    const std::string name;
    double Length() const { return score.length; }    // in seconds

    // Made when they are first asked for, by whatever thread asks.
    const std::vector<std::int16_t>& Samples() const;

private:
    const Score score;
    mutable std::once_flag made;
    mutable std::vector<std::int16_t> samples;
};

// All sounds, and the device that plays them: The<Sounds>().
class Sounds {
public:
    Sounds();
    ~Sounds();

    // Without it, or where there is none, everything goes on in silence.
    void OpenDevice();

    // From assets/sounds, without the ending. A missing or broken recipe is logged once, and gives a short silence.
    const SoundClip* Load(std::string_view name);

    // Makes the samples of what has been loaded beside the game, in that order, so that no frame waits for them.
    void Prepare();

    void Pause(bool paused);    // while the game is in the background

private:
    friend class SoundSource;
    static constexpr int channelCount = 32;
    int Start(const SoundClip& clip, bool loops, float volume);    // a number for the two below, or -1
    void Stop(int play);
    void Volume(int play, float volume);
    bool IsOn(int play) const { return play >= 0 && plays[play % channelCount] == play; }

    std::vector<std::unique_ptr<SoundClip>> clips;
    bool open = false;
    int playCount = 0;
    std::array<int, channelCount> plays{};    // the last one of each channel
    std::jthread preparing;
};

}    // namespace engine
