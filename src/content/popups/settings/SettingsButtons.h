#pragma once

#include "services/sound/SettingsSoundControlHelper.h"

#include <string>
#include <string_view>

namespace engine {
class Image;
}

// What the settings of the yard and of a level have in common.
namespace game {

// The name is that of its icon in interface/.
SettingsSoundControlHelper::SoundButtons AddSoundSwitch(Image& view, const std::string& name, std::string term,
                                                        float x);

// A button with a picture in front of its text.
Button& AddIconButton(Image& panel, std::string name, std::string_view art, std::string term, std::string_view icon);

}    // namespace game
