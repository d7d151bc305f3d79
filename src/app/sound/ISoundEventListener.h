#pragma once

#include "data/Engine.h"
#include "engine/base/Value.h"

#include <map>
#include <string>
#include <string_view>

namespace game {

using SoundParameters = std::map<std::string, Value, std::less<>>;

// Takes sound events: the game never names a sound, only what happened.
class ISoundEventListener {
public:
    virtual ~ISoundEventListener() = default;

    // Tells whether the key is known and something was started. "volume" among the parameters is a factor.
    virtual bool PostEvent(std::string_view key, const SoundParameters& parameters = {}) = 0;
};

// Is told whether the player wants to hear music and effects: "MusicEnabled" and "FxEnabled".
class ISoundEventConfigurable {
public:
    virtual ~ISoundEventConfigurable() = default;
    virtual void Configure(const SoundParameters& parameters) = 0;
};

// Posts to the sound service, once there is one. An empty key is none.
void PostSound(std::string_view key, const SoundParameters& parameters = {});

}    // namespace game
