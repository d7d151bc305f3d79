#include "Preferences.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Process.h"
#include "engine/base/Strings.h"

#include <fcntl.h>
#include <unistd.h>

namespace engine {

static std::filesystem::path File() {
    auto& folder = Process::Current().dataFolder;
    return folder.empty() ? folder : folder / "preferences.json";
}

// What has changed since that file was written, one dictionary a line.
static std::filesystem::path ChangesFile() {
    auto file = File();
    return file.empty() ? file : file += ".changes";
}

static Dictionary ReadValues() {
    auto content = ReadFile(File());
    if (!content) return {};
    auto document = ReadJson(*content);
    if (auto* dictionary = document.value.As<Dictionary>()) return *dictionary;
    auto aside = File();
    aside += ".broken";
    std::error_code ignored;
    std::filesystem::rename(File(), aside, ignored);
    LogError("[Preferences] The file can't be read and is kept as " + aside.string() + ". " + document.problem);
    return {};
}

Preferences::Preferences() : values(ReadValues()) {
    auto changes = ReadFile(ChangesFile());
    if (!changes) return;
    for (auto& line : Split(*changes, '\n'))
        if (auto change = ReadJson(line).value; auto* dictionary = change.As<Dictionary>()) Apply(*dictionary);
    Flush();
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

bool Preferences::Apply(const Dictionary& changes) {
    auto before = values;
    for (auto& [key, value] : changes.entries)
        if (value.IsNothing()) std::erase_if(values.entries, [&](auto& entry) { return entry.first == key; });
        else values.Set(key, value);
    return values != before;
}

// In one call, so that a kill leaves all of it or nothing.
static bool Append(const std::filesystem::path& path, std::string_view text) {
    int file = open(path.c_str(), O_WRONLY | O_APPEND | O_CREAT | O_CLOEXEC, 0600);
    if (file < 0) return false;
    bool isWhole = write(file, text.data(), text.size()) == std::ssize(text);
    return close(file) == 0 && isWhole;
}

void Preferences::Change(const Dictionary& changes) {
    if (!Apply(changes) || File().empty()) return;
    constexpr std::size_t mostChanges = 100'000;
    auto line = WriteJson(changes) + '\n';
    changesSize += line.size();
    if (!Append(ChangesFile(), line)) changesSize = mostChanges + 1;    // a part of it may be there, and spoil the next
    if (changesSize > mostChanges) Flush();
}

bool Preferences::Flush() {
    if (File().empty()) return true;
    if (!WriteFile(File(), WriteJson(values))) return false;
    std::error_code ignored;
    std::filesystem::remove(ChangesFile(), ignored);
    changesSize = 0;
    return true;
}

}    // namespace engine
