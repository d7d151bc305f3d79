#pragma once

#include "engine/sound/Synthesizer.h"

#include <atomic>
#include <future>
#include <memory>
#include <mutex>
#include <string>

namespace engine {

// A sound that is made from its recipe while it plays. Clips stay until the process ends, so plain pointers name them.
class SoundClip {
public:
    SoundClip(std::string name, Score score) : name(std::move(name)), score(std::move(score)) {}

    const std::string name;
    const Score score;
    double Length() const { return score.length; }    // in seconds

    // Measured beside the game from the first time it is asked for, so that no frame waits for it.
    const std::shared_future<float>& Gain() const;

private:
    mutable std::shared_future<float> gain;
};

// Adds up all that plays. The game starts sounds on its thread and the device fetches samples on its own; neither waits
// for the other's work.
class Mixer {
public:
    // One playing of a clip, as far as the game has a say in it.
    struct Controls {
        std::atomic<float> volume;    // from 0 to 1
        std::atomic<bool> isStopped = false;
    };

    // It is heard as soon as the clip's gain is known. What finds every channel busy is left out.
    std::shared_ptr<Controls> Start(const SoundClip& clip, bool loops, float volume);

    void Fill(std::span<std::int16_t> samples);    // left and right in turns

private:
    static constexpr std::size_t channelCount = 32;

    struct Channel {
        Performance performance;
        std::shared_future<float> gain;
        std::shared_ptr<Controls> controls;
    };
    using Channels = std::vector<std::unique_ptr<Channel>>;

    std::mutex handingOver;
    Channels started;    // guarded by it
    Channels playing;    // the device's, as is the sum
    std::vector<float> sum;
};

}    // namespace engine
