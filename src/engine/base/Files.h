#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// The whole content, or nothing when the file can't be read.
std::optional<std::string> ReadFile(const std::filesystem::path& path);

// Writes a new file beside the old one and then renames it over that, so the old content stays whole until the new one
// is complete. Missing folders are made. A failure is logged and answered with false.
bool WriteFile(const std::filesystem::path& path, std::string_view content);

}    // namespace engine
