#include "DataAssets.h"

#include "Files.h"
#include "Log.h"
#include "Task.h"

#include <filesystem>

namespace engine {

std::string DataAsset::Name() const { return std::filesystem::path(path).stem().string(); }

void TextAsset::Then(std::function<void(const std::string*)> handler) const {
    PostAnswer([load = std::weak_ptr(load), handler = std::move(handler)] {
        if (auto held = load.lock()) handler(*held ? &**held : nullptr);
    });
}

TextAsset DataAssets::LoadText(std::string_view path) const {
    auto content = ReadAsset(path);
    if (!content) LogMissing(path);
    TextAsset text;
    text.load = std::make_shared<const std::optional<std::string>>(std::move(content));
    return text;
}

std::string DataAssets::Normal(std::string_view path) {
    return std::filesystem::path(path).lexically_normal().string();
}

std::optional<std::string> ReadAsset(std::string_view path) {
    auto inside = std::filesystem::path(path).lexically_normal();
    if (inside.empty() || inside.is_absolute() || *inside.begin() == "..") return std::nullopt;
    return ReadFile(Process::Current().assetFolder / inside);
}

std::optional<Value> DataAssets::ReadDocument(std::string_view path) {
    auto content = ReadAsset(path);
    if (!content) return std::nullopt;
    auto document = ReadJson(*content);
    if (document.problem.empty()) return std::move(document.value);
    LogProblems(path, {document.problem});
    return Dictionary();
}

void DataAssets::LogMissing(std::string_view path) { LogProblems(path, {"there is no such asset"}); }

void DataAssets::LogProblems(std::string_view path, const Problems& problems) {
    auto log = [&](const std::string& text) { LogError("[DataAssets] " + std::string(path) + ": " + text); };
    for (auto& problem : problems) log(problem);
    for (auto& key : problems.unknownKeys) log("no field is called " + key);
}

}    // namespace engine
