#include "LanguagesHomePopup.h"

#include "data/FindEntry.h"
#include "engine/base/Translations.h"
#include "engine/ui/Button.h"

namespace game {

std::string_view LanguagesHomePopup::CodeOf(WaglyDogUtils::Languages language) {
    return FindEntry(languages, &Choice::language, language)->code;
}

void LanguagesHomePopup::Initialize() {
    BasePopup::Initialize();
    clicks.Disconnect();
    for (auto& pair : buttonsLanguageInfo)
        for (auto& button : {pair.buttonEnabled, pair.buttonDisabled})
            clicks += button->AddListener([this, language = pair.language] { ChangeLanguage(language); });
    CheckCurrentLanguage();
}

void LanguagesHomePopup::ChangeLanguage(WaglyDogUtils::Languages language) {
    The<Translations>().Language(CodeOf(language));
    CheckCurrentLanguage();
}

void LanguagesHomePopup::CheckCurrentLanguage() {
    DisableAllButtons();
    EnableButtonByLanguage(The<Translations>().Language());
}

static void MarkLanguage(const LanguagesHomePopup::ButtonLanguageInfo& pair, bool isCurrent) {
    pair.buttonEnabled->Host().Active(isCurrent);
    pair.buttonDisabled->Host().Active(!isCurrent);
}

void LanguagesHomePopup::DisableAllButtons() {
    for (auto& pair : buttonsLanguageInfo) MarkLanguage(pair, false);
}

void LanguagesHomePopup::EnableButtonByLanguage(std::string_view code) {
    for (auto& pair : buttonsLanguageInfo)
        if (CodeOf(pair.language) == code) MarkLanguage(pair, true);
}

}    // namespace game
