#pragma once

#include "app/services/LoadableComponent.h"
#include "app/sound/EventRecorderReporter.h"
#include "app/sound/SoundEventManager.h"

namespace game {

// Everything that is heard goes through here:
//
//     Service<SoundPlayerService>().SoundListener().PostEvent("UiPanelOpen");
//
// The sources survive all scenes, so music goes on until another track takes its place.
class SoundPlayerService : public LoadableComponent {
public:
    void Execute() override;

    bool IsReady() const { return recorderReporter.has_value(); }
    ISoundEventListener& SoundListener() { return recorderReporter.value(); }
    ISoundEventConfigurable& SoundConfigurable() { return recorderReporter.value(); }

    EventRecorderReporter& RecorderReporter() { return recorderReporter.value(); }

    SoundManagerConfiguration* configuration = nullptr;

    static Members Fields(auto list) { return Extend<LoadableComponent, &SoundPlayerService::configuration>(list); }

private:
    void ApplySettings();

    std::optional<SoundEventManager> soundManager;
    std::optional<EventRecorderReporter> recorderReporter;
    Connection savegameChanges;
};

}    // namespace game
