#pragma once

#include "engine/base/Event.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace engine {

// A sound that has been made from its recipe. Clips stay until the process ends, so plain pointers name them.
struct SoundClip {
    std::string name;
    std::vector<std::int16_t> samples;
    double Length() const;    // in seconds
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

    void Pause(bool paused);    // while the game is in the background

private:
    friend class SoundSource;
    int Start(const SoundClip& clip, bool loops, float volume);    // a channel, or -1
    void Stop(int channel);
    void Volume(int channel, float volume);

    std::unordered_map<std::string, std::unique_ptr<SoundClip>> clips;
    bool open = false;
};

}    // namespace engine
