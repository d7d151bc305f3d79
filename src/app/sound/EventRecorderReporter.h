#pragma once

#include "app/sound/ISoundEventListener.h"

namespace game {

class SoundEventManager;

// Hands sound events on and counts them by their keys and scenes, so that keys without a sound are found.
class EventRecorderReporter : public ISoundEventListener, public ISoundEventConfigurable {
public:
    using Record = std::map<std::string, std::map<std::string, int>, std::less<>>;

    explicit EventRecorderReporter(SoundEventManager& soundManager) : soundManager(soundManager) {}

    bool PostEvent(std::string_view key, const SoundParameters& parameters) override;
    void Configure(const SoundParameters& parameters) override;

    // Writes the counts to a text file in a folder of the game's data folder.
    void SaveReport() const;

    game::SoundEventManager& SoundManager() const { return soundManager; }
    const Record& RecordResolved() const { return resolved; }
    const Record& RecordUnresolved() const { return unresolved; }    // also events whose sound was already playing

    std::string reportFolder = "reports";

private:
    game::SoundEventManager& soundManager;
    Record resolved, unresolved;
};

}    // namespace game
