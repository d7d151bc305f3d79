#pragma once

namespace game {

// The yard's settings, the choice of the language, and the popups that ask for a name.
void RegisterSettingsPopups();

}    // namespace game
