#include "Singleton.h"

namespace game {

std::string SimpleName(const std::type_info& type) {
    auto name = FullName(type);
    return name.substr(name.rfind('.') + 1);
}

bool TwoScenesShareAName() {
    auto& scenes = The<Scenes>().Loaded();
    for (auto& scene : scenes)
        if (std::ranges::count(scenes, scene->name, [](auto& other) { return other->name; }) > 1) return true;
    return false;
}

}    // namespace game
