#pragma once

#include "data/Engine.h"

#include <string>

namespace engine {
class Component;
}

namespace game {

// A component in the words of the log: its object's name and its class. Empty for none.
std::string TextOf(const Component* component);

}    // namespace game
