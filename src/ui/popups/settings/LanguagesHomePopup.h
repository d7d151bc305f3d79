#pragma once

#include "app/popups/BasePopup.h"
#include "app/util/WaglyDogUtils.h"

#include <array>
#include <vector>

namespace engine {
class Button;
}

namespace game {

// Lets the player choose the language, which changes at once.
class LanguagesHomePopup : public BasePopup {
public:
    struct Choice {
        WaglyDogUtils::Languages language;
        const char* code;    // the folder of its texts
        const char* ownName;
    };
    static constexpr std::array languages{
        Choice{WaglyDogUtils::Languages::English, "en", "English"},
        Choice{WaglyDogUtils::Languages::Spanish, "es", "Español"},
        Choice{WaglyDogUtils::Languages::French, "fr", "Français"},
        Choice{WaglyDogUtils::Languages::German, "de", "Deutsch"},
        Choice{WaglyDogUtils::Languages::Italian, "it", "Italiano"},
        Choice{WaglyDogUtils::Languages::Portuguese, "pt", "Português"},
    };
    static std::string_view CodeOf(WaglyDogUtils::Languages language);

    struct ButtonLanguageInfo {
        WaglyDogUtils::Languages language;
        Ref<Button> buttonEnabled, buttonDisabled;    // seen while it is the language, and while it is not
    };

    void Initialize() override;
    void ChangeLanguage(WaglyDogUtils::Languages language);
    void CheckCurrentLanguage();    // marks it, and no other

    std::vector<ButtonLanguageInfo> buttonsLanguageInfo;

    void OnBackKey() override { Cancel(); }

private:
    void DisableAllButtons();
    void EnableButtonByLanguage(std::string_view code);

    Connections clicks;
};

}    // namespace game
