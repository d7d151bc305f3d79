#include "Version.h"

#include "data/Engine.h"
#include "engine/base/Strings.h"

namespace game {

std::optional<Version> ParseVersion(const std::string& text) {
    Version version;
    for (auto& part : Split(text, '.')) {
        auto number = ParseInt(part);
        if (!number || *number < 0) return {};
        version.push_back(*number);
    }
    return version.size() >= 2 && version.size() <= 4 ? std::optional(version) : std::nullopt;
}

}    // namespace game
