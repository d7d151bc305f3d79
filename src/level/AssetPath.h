#pragma once

#include "data/Engine.h"
#include "engine/base/Log.h"
#include "engine/base/Process.h"
#include "engine/scene/Templates.h"

namespace game {

// Templates by the paths that their files have in an editor's project.
namespace AssetPath {

constexpr std::string_view RESOURCES_FOLDER_NAME = "/Resources/";

// "Assets/Game/Resources/Views/Tile.prefab" is the template "Views/Tile". Empty for a path outside of such a folder.
inline std::string_view ConvertToResourcesPath(std::string_view path) {
    auto folder = path.find(RESOURCES_FOLDER_NAME);
    if (folder == std::string_view::npos) return {};
    path.remove_prefix(folder + RESOURCES_FOLDER_NAME.size());
    return path.substr(0, path.rfind('.'));
}

template<class T> T* Load(std::string_view path) {
    if (path.empty()) return nullptr;
    auto resource = ConvertToResourcesPath(path);
    if (!resource.empty()) return The<Templates>().Find<T>(resource);
    LogError("[AssetPathConvert] Asset loading failed. Not found " + std::string(path));
    return nullptr;
}

}    // namespace AssetPath
}    // namespace game
