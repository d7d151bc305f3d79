#include "engine/base/Files.h"

#include <gtest/gtest.h>

#include <regex>

namespace {

const std::filesystem::path project = PROJECT_FOLDER;

using Folders = std::vector<std::string>;

// In the order of docs/architecture.md, where src/app/{fsm,nodes}/ stands for two of them.
Folders ListedFolders() {
    Folders folders;
    auto document = engine::ReadFile(project / "docs/architecture.md").value();
    const std::regex line("\n    src/([a-z0-9/]*)(?:\\{([a-z0-9,/]*)\\}/)?"), name("[^,]+");
    for (std::sregex_iterator entry(document.begin(), document.end(), line), end; entry != end; ++entry) {
        auto path = (*entry)[1].str(), group = (*entry)[2].str();
        if (group.empty()) folders.push_back(path);
        for (std::sregex_iterator part(group.begin(), group.end(), name); part != end; ++part)
            folders.push_back(path + part->str() + "/");
    }
    return folders;
}

// The place in the list of the nearest listed folder around a file, or the list's length.
std::size_t PlaceOf(const std::string& file, const Folders& folders) {
    std::size_t place = folders.size(), length = 0;
    for (std::size_t i = 0; i < folders.size(); ++i)
        if (file.starts_with(folders[i]) && folders[i].size() > length) place = i, length = folders[i].size();
    return place;
}

TEST(FoldersTest, EachKnowsOnlyThoseAboveItInTheList) {
    auto folders = ListedFolders();
    const std::regex include("\n#include \"([^\"]+/[^\"]+)\"");
    for (auto& entry : std::filesystem::recursive_directory_iterator(project / "src")) {
        auto file = entry.path().lexically_relative(project / "src").string();
        if (!entry.is_regular_file() || file == "main.cpp") continue;
        auto place = PlaceOf(file, folders);
        EXPECT_LT(place, folders.size()) << file << " lies in no folder of the list";
        auto text = engine::ReadFile(entry.path()).value();
        for (std::sregex_iterator line(text.begin(), text.end(), include), end; line != end; ++line)
            EXPECT_LE(PlaceOf((*line)[1], folders), place) << file << " includes " << (*line)[1];
    }
}

}    // namespace
