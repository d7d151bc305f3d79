/*
 * Turns JSON texts into records, and loads and saves texts by folder and file name. A text is
 * parsed, its whole numbers are limited, and only then does the record's reader fill the target.
 * Problems travel as strings that carry their place and reach the log at the end.
 */
#include "FileController.h"

#include "engine/base/Files.h"
#include "engine/base/Process.h"

namespace game::FileController {

void LogProblems(std::string_view file, const Problems& problems) {
    std::string prefix = "[FileController] Error in deserialization = ";
    if (!file.empty()) prefix += std::string(file) + ": ";
    for (auto& problem : problems) LogWarning(prefix + problem);
}

// Descends into lists and dictionaries, extending the place on the way, so that a number deep
// inside can be found again. -5000000 as the third item of a list is logged with "[2]" and becomes
// -1000000, while -1000000 itself passes.
static void LimitWholeNumbers(Value& value, Problems& limited, const std::string& place) {
    constexpr std::int64_t largest = 1'000'000;
    if (auto* whole = std::get_if<std::int64_t>(&value); whole && (*whole > largest || *whole < -largest)) {
        limited.push_back(place + ": " + std::to_string(*whole) + " is out of range");
        *whole = std::clamp(*whole, -largest, largest);
    } else if (auto* list = std::get_if<List>(&value)) {
        for (int index = 0; auto& item : *list)
            LimitWholeNumbers(item, limited, place + "[" + std::to_string(index++) + "]");
    } else if (auto* dictionary = std::get_if<Dictionary>(&value)) {
        for (auto& [key, item] : dictionary->entries) LimitWholeNumbers(item, limited, Below(place, key));
    }
}

bool Deserialize(std::string_view text, std::string_view file, void* to, ReadInto read) {
    auto document = ReadJson(text);
    // Kept apart because a limited number is only logged, while an entry in problems makes the
    // result false.
    Problems limited, problems;
    LimitWholeNumbers(document.value, limited, {});
    // A text that doesn't parse never reaches the reader, so the target keeps its state.
    if (document.problem.empty()) read(document.value, to, problems, {});
    else problems.push_back(document.problem);
    LogProblems(file, limited);
    LogProblems(file, problems);
    return problems.empty();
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
    // A missing file stays silent; only one that exists but can't be read is logged. The error
    // code keeps exists from throwing.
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
