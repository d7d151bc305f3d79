#include "Translations.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Preferences.h"
#include "engine/base/Process.h"
#include "engine/base/Value.h"

namespace engine {

static constexpr std::string_view languagePreference = "language";

static std::filesystem::path Folder() { return Process::Current().assetFolder / "texts"; }

Translations::Texts Translations::Read(std::string_view code) {
    Texts texts;
    std::error_code error;
    for (auto& file : std::filesystem::directory_iterator(Folder() / code, error)) {
        if (file.path().extension() != ".json") continue;
        auto content = ReadFile(file.path());
        auto document = content ? ReadJson(*content) : Document{{}, "the file can't be read"};
        auto* terms = document.value.As<Dictionary>();
        if (!terms) {
            LogError("[Translations] " + file.path().string() + ": " + document.problem);
            continue;
        }
        for (auto& [term, text] : terms->entries)
            if (auto* translated = text.As<std::string>(); translated && !texts.emplace(term, *translated).second)
                LogError("[Translations] " + file.path().string() + ": " + term + " stands in another file too");
    }
    if (error) LogError("[Translations] " + (Folder() / code).string() + ": " + error.message());
    return texts;
}

Translations::Translations() : first(Read(firstLanguage)) {
    if (auto chosen = The<Preferences>().GetString(languagePreference); !chosen.empty()) Language(chosen);
}

std::vector<std::string> Translations::Languages() const {
    std::vector<std::string> codes;
    std::error_code error;
    for (auto& file : std::filesystem::directory_iterator(Folder(), error))
        if (file.is_directory()) codes.push_back(file.path().filename().string());
    std::ranges::sort(codes);
    return codes;
}

void Translations::Language(std::string_view code) {
    if (!Speak(code)) return LogWarning("[Translations] There are no texts in " + std::string(code));
    The<Preferences>().SetString(languagePreference, language);
}

void Translations::Suggest(const std::vector<std::string>& languages) {
    if (!The<Preferences>().GetString(languagePreference).empty()) return;
    for (auto& code : languages)
        if (Speak(code)) return;
}

bool Translations::Speak(std::string_view code) {
    if (code == language) return true;
    auto known = Languages();
    if (std::ranges::find(known, code) == known.end()) return false;
    language = code;
    current = code == firstLanguage ? Texts() : Read(code);
    OnLanguageChanged.Raise();
    return true;
}

const std::string* Translations::Find(std::string_view term) const {
    for (auto* texts : {&current, &first})
        if (auto found = texts->find(term); found != texts->end()) return &found->second;
    return nullptr;
}

bool Translations::Has(std::string_view term) const { return Find(term); }

std::string Translations::Get(std::string_view term) const {
    auto* text = Find(term);
    return text ? *text : std::string(term);
}

std::string Translate(std::string_view term) { return The<Translations>().Get(term); }

}    // namespace engine
