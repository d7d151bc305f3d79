#pragma once

#include "data/Engine.h"
#include "engine/base/DataAssets.h"

namespace engine {

class SoundClip;

// A sound by its name.
template<> struct Codec<const SoundClip*> {
    static Value Write(const SoundClip* from);
    static void Read(const Value& from, const SoundClip*& to, Problems& problems, const std::string& place);
};

}    // namespace engine

namespace game {

// What is heard when one of its keys is posted.
struct TrackConfiguration {
    enum class Channel { SFX, MUSIC, AMBIENT };

    std::vector<const SoundClip*> sounds;    // one of them, by chance
    Channel channel = Channel::SFX;
    bool oneShot = false;      // over whatever the channel plays; other tracks take its place
    bool exclusive = false;    // once, and not again before it has ended; other tracks repeat
    float leastPause = 0;      // seconds from one start to the next; what is posted meanwhile isn't heard
    float volume = 1;
    bool fadeIn = false;
    bool fadeOut = false;    // of what the channel played before

    static Members Fields(auto list) {
        using T = TrackConfiguration;
        return Named<&T::sounds, &T::channel, &T::oneShot, &T::exclusive, &T::leastPause, &T::volume, &T::fadeIn,
                     &T::fadeOut>(list);
    }
};

struct TrackBankNode {
    std::vector<std::string> Keys;
    TrackConfiguration Track;
    static Members Fields(auto list) { return Named<&TrackBankNode::Keys, &TrackBankNode::Track>(list); }
};

struct SoundManagerTrackBank : DataAsset {
    std::vector<TrackBankNode> soundReferences;
    static Members Fields(auto list) { return Named<&SoundManagerTrackBank::soundReferences>(list); }
};

using TrackTable = std::map<std::string, const TrackConfiguration*, std::less<>>;

struct SoundManagerConfiguration : DataAsset {
    TrackTable Tracks() const;    // of all banks, by their keys; throws when two have the same

    std::vector<SoundManagerTrackBank*> trackBanks;
    static Members Fields(auto list) { return Named<&SoundManagerConfiguration::trackBanks>(list); }
};

}    // namespace game
