#pragma once

#include <span>
#include <string>
#include <string_view>

namespace game::PathUtils {

// Paths with forward slashes on every platform.
std::string SanitizePath(std::string path, bool removeLastSeparator, bool removeFirstSeparator);
std::string Combine(std::string_view path1, std::string_view path2);
std::string Combine(std::span<const std::string> paths);
std::string GetFullDirectoryName(std::string_view path);    // the full path of the folder that holds it

}    // namespace game::PathUtils
