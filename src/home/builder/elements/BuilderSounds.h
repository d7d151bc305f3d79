#pragma once

#include <string_view>

namespace game {

void PostBuilderSound(std::string_view key);    // nothing where the game has no sound

}    // namespace game
