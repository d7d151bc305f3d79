#include "NamePopups.h"

#include "app/widgets/Widgets.h"
#include "data/Dog.h"
#include "engine/base/Random.h"
#include "engine/base/Strings.h"
#include "engine/base/Translations.h"
#include "engine/ui/InputField.h"

#include <numeric>

namespace game {

// ---- The player's name

void UsernamePopup::Initialize() {
    BasePopup::Initialize();
    overlay->Active(true);
    inputField->Text(defaultName);
    errorMessageLabel->Host().Active(false);
    typing = inputField->OnValueChanged.Subscribe([this](auto&) { errorMessageLabel->Host().Active(false); });
}

bool UsernamePopup::Validate(std::string_view text) {
    bool isValid = !Trim(text).empty() && text.find_first_of("|/;^\n\\") == std::string_view::npos;
    if (!isValid) ShowError();
    return isValid;
}

void UsernamePopup::ShowError() {
    errorMessageLabel->text = Translate("NameRequiredErrorKeyId");
    errorMessageLabel->Host().Active(true);
}

void UsernamePopup::Confirm() {
    if (!Validate(inputField->Text()) || OnConfirm.Empty()) return;
    Close([this, name = std::string(Trim(inputField->Text()))] { OnConfirm.Raise(name); });
}

// ---- A dog's name

void EnterDogNamePopup::Initialize() {
    BasePopup::Initialize();
    ActivateButtons();
    auto hideError = [this] {
        if (uiErrorMessage) uiErrorMessage->errorLabel->Host().Active(false);
    };
    hideError();
    typing = inputField->OnValueChanged.Subscribe([hideError](auto&) { hideError(); });
    if (!dogItem2D) GetRandomName();
}

void EnterDogNamePopup::GetRandomName() {
    auto& names = dogsNames->DogNames();
    if (names.empty()) return inputField->Text({});
    if (randomIntList.empty()) {
        randomIntList.resize(names.size());
        std::iota(randomIntList.begin(), randomIntList.end(), 0);
    }
    auto drawn = randomIntList.begin() + The<Random>().Range(0, static_cast<int>(randomIntList.size()));
    inputField->Text(names[static_cast<std::size_t>(*drawn)]);
    randomIntList.erase(drawn);
}

std::string EnterDogNamePopup::GetName() const { return std::string(Trim(inputField->Text())); }

bool EnterDogNamePopup::IsValid() {
    if (GetName().empty() && uiErrorMessage) uiErrorMessage->ShowError();
    return !GetName().empty();
}

void EnterDogNamePopup::ConfirmName() {
    if (!IsValid()) return;
    DeactivateButtons();
    Close([this, name = GetName()] { OnDogNameEntered.Raise(std::exchange(dogItem2D, {}), name); });
}

void EnterDogNamePopup::Cancel() {
    Close([this] { OnInputCancel.Raise(std::exchange(dogItem2D, {})); });
}

}    // namespace game
