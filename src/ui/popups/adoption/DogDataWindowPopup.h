#pragma once

#include "app/popups/BasePopup.h"
#include "app/util/TimeInterval.h"
#include "data/Dog.h"

namespace engine {
class Button;
class InputField;
class Label;
}    // namespace engine

namespace game {

class DogMapController;
class UIErrorMessage;

// Shows one breed as a moving model, with a field for the dog's name and the button that adopts it. Its opener closes
// it, also after a cancel.
class DogDataWindowPopup : public BasePopup {
public:
    void Init(const Dog& dog);
    void Adopt();
    bool IsValid();    // says what is wrong, if not
    void Cancel() override;
    std::string GetName() const;
    void GetRandomName();

    // For tutorials. The first two hold until the next Init.
    void DisableCancelAndCloseButtons();
    void DisableButtonOverlay();
    engine::InputField* InputField() const { return inputField.Get(); }
    Button* AdoptButton() const { return adoptButton.Get(); }

    Event<const Dog&> OnAdoptDog;
    Event<> OnCancelAdopt;

    Ref<UIErrorMessage> uiErrorMessage;
    Ref<SceneObject> dogMapPrefabContainer;
    Ref<Label> price, race, description, happiness;
    Ref<engine::InputField> inputField;
    Ref<Button> cancelButton, closeButton, adoptButton, overlayButton;
    TimeInterval onBreakIdleAnimationTiming;
    TimeIntervalWithDuration onGlassAnimationTiming;
    std::string dogCategory = "Dog";

    void OnBackKey() override;
    void OnFrame() override;
    void OnDisable() override;

private:
    void ShowModel();
    void DestroyModel();
    void HideError();

    const Dog* dog = nullptr;
    Ref<DogMapController> dogMapController;
    Connection typing;
    float alpha = 0;    // of the model, which fades in
};

}    // namespace game
