#pragma once

#include "data/Engine.h"
#include "engine/base/Event.h"

#include <string>

namespace engine {
class Button;
}

namespace game {

class ISoundEventConfigurable;

// Lets the player switch effects and music. Each has two buttons: one is seen while it is on, the other while it is off.
class SettingsSoundControlHelper {
public:
    struct SoundButtons {
        Ref<Button> soundEnabled, soundDisabled;
        void UpdateState(bool enabled) const;
    };

    SettingsSoundControlHelper(SoundButtons fxButtons, SoundButtons musicButtons);
    // A copy listens to no button, so that popups can hold one as a std::optional and still be copied.
    SettingsSoundControlHelper(const SettingsSoundControlHelper&) = default;
    SettingsSoundControlHelper& operator=(const SettingsSoundControlHelper&) = default;

    void UpdateState() const;
    void Disable() { clicks.Disconnect(); }    // from now on the buttons do nothing

    static ISoundEventConfigurable& SoundEventConfigurable();

private:
    void Listen(const SoundButtons& buttons, void (SettingsSoundControlHelper::*toggle)());
    void ToggleFX();
    void ToggleMusic();
    void Toggle(bool& enabled, const SoundButtons& buttons, const std::string& parameter);

    SoundButtons fxButtons, musicButtons;
    Connections clicks;
};

}    // namespace game
