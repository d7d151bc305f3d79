#pragma once

#include <string>
#include <typeinfo>

namespace engine {

// The class's name with its namespaces: "game.ServiceLocator".
std::string FullName(const std::type_info& type);

}    // namespace engine
