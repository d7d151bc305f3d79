#include "FileController.h"

#include "engine/base/Files.h"
#include "engine/base/Process.h"

namespace game::FileController {

void LogProblems(std::string_view file, const Problems& problems) {
    std::string prefix = "[FileController] Error in deserialization = ";
    if (!file.empty()) prefix += std::string(file) + ": ";
    for (auto& problem : problems) LogWarning(prefix + problem);
}

Path JSON_PERSISTENT_FULL_PATH() {
    auto& folder = Process::Current().dataFolder;
    return folder.empty() ? Path() : folder / "Json";
}

static bool HasFolders(std::string_view fileName) {
    if (!fileName.contains('/')) return false;
    LogError("[FileController] \"" + std::string(fileName) + "\" is no plain file name");
    return true;
}

std::string LoadDataInPath(const Path& directoryPath, std::string_view fileName) {
    if (directoryPath.empty() || HasFolders(fileName)) return {};
    auto path = directoryPath / fileName;
    auto content = ReadFile(path);
    if (std::error_code ignored; !content && exists(path, ignored))
        LogError("[FileController] " + path.string() + " can't be read");
    return content.value_or("");
}

void SaveDataInPath(const Path& directoryPath, std::string_view fileName, std::string_view data) {
    if (directoryPath.empty() || fileName.empty())
        return LogError("[FileController] Empty directoryPath or fileName when saving");
    if (!HasFolders(fileName)) WriteFile(directoryPath / fileName, data);
}

}    // namespace game::FileController
