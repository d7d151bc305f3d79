#pragma once

#include "app/popups/BasePopup.h"
#include "app/util/WaglyDogUtils.h"

#include <vector>

namespace engine {
class Button;
}

namespace game {

// Lets the player choose the language, which changes at once.
class LanguagesHomePopup : public BasePopup {
public:
    struct ButtonLanguageInfo {
        WaglyDogUtils::Languages language;
        Ref<Button> buttonEnabled, buttonDisabled;    // seen while it is the language, and while it is not
    };

    void Initialize() override;
    void ChangeLanguage(WaglyDogUtils::Languages language);
    void CheckCurrentLanguage();    // marks it, and no other

    static std::string_view CodeOf(WaglyDogUtils::Languages language);    // the folder of its texts

    std::vector<ButtonLanguageInfo> buttonsLanguageInfo;

    void OnBackKey() override { Cancel(); }

private:
    void DisableAllButtons();
    void EnableButtonByLanguage(std::string_view code);

    Connections clicks;
};

}    // namespace game
