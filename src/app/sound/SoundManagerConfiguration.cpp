#include "app/sound/SoundManagerConfiguration.h"

#include "engine/sound/Sounds.h"

#include <stdexcept>

namespace engine {

Value Codec<const SoundClip*>::Write(const SoundClip* from) { return from ? engine::Write(from->name) : Value(); }

void Codec<const SoundClip*>::Read(const Value& from, const SoundClip*& to, Problems& problems,
                                   const std::string& place) {
    if (auto* name = from.As<std::string>()) to = The<Sounds>().Load(*name);
    else NoteMisplaced(from, problems, place);
}

}    // namespace engine

namespace game {

TrackTable SoundManagerConfiguration::Tracks() const {
    TrackTable tracks;
    for (auto* bank : trackBanks)
        for (auto& node : bank->soundReferences)
            for (auto& key : node.Keys)
                if (!tracks.emplace(key, &node.Track).second)
                    throw std::invalid_argument("The sound event \"" + key + "\" is in the track banks twice");
    return tracks;
}

}    // namespace game
