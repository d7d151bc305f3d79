#include "PathUtils.h"

#include <filesystem>

namespace game::PathUtils {

std::string SanitizePath(std::string path, bool removeLastSeparator, bool removeFirstSeparator) {
    std::ranges::replace(path, '\\', '/');
    if (removeLastSeparator && path.ends_with('/')) path.pop_back();
    if (removeFirstSeparator && path.starts_with('/')) path.erase(0, 1);
    return path;
}

std::string Combine(std::string_view path1, std::string_view path2) {
    return SanitizePath((std::filesystem::path(path1) / path2).string(), false, false);
}

std::string Combine(std::span<const std::string> paths) {
    std::string combined;
    for (auto& path : paths) combined = Combine(combined, path);
    return combined;
}

std::string GetFullDirectoryName(std::string_view path) {
    return SanitizePath(std::filesystem::absolute(path).parent_path().string(), false, false);
}

}    // namespace game::PathUtils
