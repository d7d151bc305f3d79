#pragma once

#include "data/Engine.h"
#include "engine/base/Log.h"
#include "engine/base/Record.h"

#include <filesystem>

namespace game {

// Records as JSON texts, and the files that hold them:
//
//     auto level = FileController::Deserialize<LevelDataSO>(text, levelName);
namespace FileController {

using Path = std::filesystem::path;

// Logs what is wrong in a file, each problem with its place. The file's name may be missing.
void LogProblems(std::string_view file, const Problems& problems);

template<class T> std::string Serialize(const T& value) { return WriteJson(Write(value)); }

// Nothing when a part of the text is of no use: the log tells which. The file's name is for the log alone.
// A whole number beyond a million, which play couldn't safely count with, is logged and taken as a million.
bool Deserialize(std::string_view text, std::string_view file, void* to, ReadInto read);
template<class T> std::optional<T> Deserialize(std::string_view text, std::string_view file = {}) {
    std::optional<T> value(std::in_place);
    if (!Deserialize(text, file, &*value, ReadUntyped<T>)) value.reset();
    return value;
}

Path JSON_PERSISTENT_FULL_PATH();    // in the data folder; empty when the game keeps no data

// "." for a path without a folder.
inline Path FolderOf(const Path& path) { return path.has_parent_path() ? path.parent_path() : "."; }

// A file that is missing reads as an empty text. File names with folders in them are refused.
std::string LoadDataInPath(const Path& directoryPath, std::string_view fileName);
void SaveDataInPath(const Path& directoryPath, std::string_view fileName, std::string_view data);

template<class T> std::optional<T> LoadJsonInPath(const Path& directoryPath, std::string_view fileName) {
    auto text = LoadDataInPath(directoryPath, fileName);
    return text.empty() ? std::nullopt : Deserialize<T>(text, (directoryPath / fileName).string());
}
template<class T> std::optional<T> LoadJsonInPath(const Path& path) {
    return LoadJsonInPath<T>(FolderOf(path), path.filename().string());
}
template<class T> std::optional<T> LoadJsonInExternalPath(std::string_view fileName) {
    return LoadJsonInPath<T>(JSON_PERSISTENT_FULL_PATH(), fileName);
}

template<class T> void SaveJsonInPath(const Path& directoryPath, std::string_view fileName, const T& value) {
    SaveDataInPath(directoryPath, fileName, Serialize(value));
}
template<class T> void SaveJsonInPath(const Path& path, const T& value) {
    if (path.empty()) return LogError("[FileController] Empty path when saving");
    SaveJsonInPath(FolderOf(path), path.filename().string(), value);
}
template<class T> void SaveJsonInExternalPath(std::string_view fileName, const T& value) {
    SaveJsonInPath(JSON_PERSISTENT_FULL_PATH(), fileName, value);
}

}    // namespace FileController
}    // namespace game
