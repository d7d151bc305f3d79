#pragma once

#include "app/popups/BasePopup.h"

#include <string>
#include <vector>

namespace engine {
class InputField;
class Label;
}    // namespace engine

namespace game {

class DogItem2D;
class UIErrorMessage;
struct DogsNames;

// Asks for the player's name. Only a valid one closes it.
class UsernamePopup : public BasePopup {
public:
    void Initialize() override;
    void Confirm();                          // leaves it open while nobody listens to OnConfirm
    bool Validate(std::string_view text);    // shows the error if it fails
    void ShowError();
    void HideOverlay() { overlay->Active(false); }    // for this opening

    Event<const std::string&> OnConfirm;    // once the popup has closed

    Ref<SceneObject> overlay;    // dims what is behind
    Ref<InputField> inputField;
    Ref<Label> errorMessageLabel;
    std::string defaultName = "Alex";

private:
    Connection typing;
};

// Asks for a dog's name. For a new dog it suggests one; to rename a dog:
//
//     popup.dogItem2D = &card;
//     popup.Initialize();
//     popup.inputField->Text(card.DogName());
class EnterDogNamePopup : public BasePopup {
public:
    void Initialize() override;
    void GetRandomName();    // none comes twice before all have come once
    void ConfirmName();
    void Cancel() override;
    bool IsValid();    // shows the error if not
    std::string GetName() const;

    // Once the popup has closed, with the card that it was opened for.
    Event<Ref<DogItem2D>, const std::string&> OnDogNameEntered;
    Event<Ref<DogItem2D>> OnInputCancel;

    Ref<DogItem2D> dogItem2D;    // the card of the dog to rename; cleared when the popup has closed
    const DogsNames* dogsNames = nullptr;
    Ref<InputField> inputField;
    Ref<UIErrorMessage> uiErrorMessage;    // may be none

    void OnBackKey() override { Cancel(); }

private:
    std::vector<int> randomIntList;    // indices of the names that haven't been suggested yet
    Connection typing;
};

}    // namespace game
