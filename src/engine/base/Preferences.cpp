#include "Preferences.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Process.h"
#include "engine/base/Strings.h"

#include <fcntl.h>
#include <unistd.h>

namespace engine {

// The file holds one dictionary a line: first all values, then each change since they were written.
static std::filesystem::path File() {
    auto& folder = Process::Current().dataFolder;
    return folder.empty() ? folder : folder / "preferences.json";
}

Preferences::Preferences() {
    auto content = ReadFile(File());
    if (!content) return;
    auto lines = Split(*content, '\n');
    if (auto first = ReadJson(lines.front()); !first.value.As<Dictionary>()) {
        auto aside = File();
        aside += ".broken";
        std::error_code ignored;
        std::filesystem::rename(File(), aside, ignored);
        LogError("[Preferences] The file can't be read and is kept as " + aside.string() + ". " + first.problem);
        return;
    }
    for (auto& line : lines)    // a loss of power may have spoilt the last ones
        if (auto read = ReadJson(line); auto* changes = read.value.As<Dictionary>()) Apply(*changes);
    changesSize = content->size() - lines.front().size();
}

int Preferences::GetInt(std::string_view key, int fallback) const {
    auto* value = values.Find(key);
    auto* number = value ? value->As<std::int64_t>() : nullptr;
    return number && std::in_range<int>(*number) ? static_cast<int>(*number) : fallback;
}

float Preferences::GetFloat(std::string_view key, float fallback) const {
    auto* value = values.Find(key);
    auto* number = value ? value->As<double>() : nullptr;
    return number ? static_cast<float>(*number) : fallback;
}

std::string Preferences::GetString(std::string_view key, std::string_view fallback) const {
    auto* value = values.Find(key);
    auto* text = value ? value->As<std::string>() : nullptr;
    return text ? *text : std::string(fallback);
}

void Preferences::Apply(const Dictionary& changes) {
    for (auto& [key, value] : changes.entries)
        if (value.IsNothing()) std::erase_if(values.entries, [&](auto& entry) { return entry.first == key; });
        else values.Set(key, value);
}

// Writes the text in one call, so that a kill leaves all of it or nothing. The file has to exist.
static bool Append(const std::filesystem::path& path, std::string_view text) {
    int file = open(path.c_str(), O_WRONLY | O_APPEND | O_CLOEXEC);
    if (file < 0) return false;
    bool isWhole = write(file, text.data(), text.size()) == std::ssize(text);
    return close(file) == 0 && isWhole;
}

void Preferences::Change(const Dictionary& changes) {
    auto before = values;
    Apply(changes);
    if (values == before || File().empty()) return;
    constexpr std::size_t mostChanges = 100'000;
    auto line = '\n' + WriteJson(changes);
    changesSize += line.size();
    if (changesSize <= mostChanges && !Append(File(), line)) changesSize = mostChanges + 1;
    if (changesSize > mostChanges) Flush();
}

bool Preferences::Flush() {
    if (File().empty()) return true;
    if (!WriteFile(File(), WriteJson(values))) return false;
    changesSize = 0;
    return true;
}

}    // namespace engine
