#pragma once

#include <optional>
#include <string>
#include <vector>

namespace game {

// Two to four numbers; 1.0 comes before 1.0.0.
using Version = std::vector<int>;

std::optional<Version> ParseVersion(const std::string& text);    // "1.4.2"

}    // namespace game
