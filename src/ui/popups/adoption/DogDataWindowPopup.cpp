#include "DogDataWindowPopup.h"

#include "app/sound/ISoundEventListener.h"
#include "app/tutorials/HomeTutorialManager.h"
#include "app/widgets/Widgets.h"
#include "engine/base/Clock.h"
#include "engine/base/Strings.h"
#include "engine/base/Translations.h"
#include "engine/ui/InputField.h"
#include "home/dogs/views/DogMapController.h"
#include "services/economy/DogsDataManagerService.h"
#include "ui/popups/dogs/DogModelCopy.h"

namespace game {

void DogDataWindowPopup::Init(const Dog& breed) {
    Initialize();
    dog = &breed;
    alpha = 0;
    adoptButton->AddListener(*this, &DogDataWindowPopup::Adopt);
    ActivateButtons();
    cancelButton->Host().Active(true);
    HideError();
    typing = inputField->OnValueChanged.Subscribe([this](auto&) { HideError(); });
    ShowModel();
    price->text = ToText(breed.price);
    race->text = Translate(dogCategory + "/" + breed.raceKeyId);
    description->text = Translate(dogCategory + "/" + breed.descriptionKeyId);
    happiness->text = Format("+ {0}", breed.happiness);
    if (GetName().empty()) GetRandomName();
}

// ---- The model

void DogDataWindowPopup::ShowModel() {
    DestroyModel();
    dogMapController = CopyDogModel(*dog, *dogMapPrefabContainer);
    if (!dogMapController) return;
    dogMapController->Initialize(onBreakIdleAnimationTiming, onGlassAnimationTiming, true);
    dogMapController->Host().Active(true);
}

void DogDataWindowPopup::DestroyModel() {
    if (dogMapController) dogMapController->Host().DestroyNow();
}

void DogDataWindowPopup::OnFrame() {
    constexpr float secondsToAppear = 0.25f;
    BasePopup::OnFrame();
    alpha = std::min(alpha + static_cast<float>(The<Clock>().Delta()) / secondsToAppear, 1.0f);
    if (dogMapController) dogMapController->UpdateAlpha(alpha);
}

void DogDataWindowPopup::OnDisable() {
    DestroyModel();
    inputField->Text({});
}

// ---- The name

std::string DogDataWindowPopup::GetName() const { return std::string(Trim(inputField->Text())); }

void DogDataWindowPopup::GetRandomName() { inputField->Text(DogsDataManagerService->GetRandomDogName()); }

bool DogDataWindowPopup::IsValid() {
    if (!GetName().empty()) return true;
    uiErrorMessage->ShowError(Translate("NameRequiredErrorKeyId"));
    return false;
}

void DogDataWindowPopup::HideError() { uiErrorMessage->errorLabel->Host().Active(false); }

// ---- The buttons

void DogDataWindowPopup::Adopt() {
    if (!IsValid()) return;
    if (dogMapController) dogMapController->Adopt();
    OnAdoptDog.Raise(*dog);
}

void DogDataWindowPopup::Cancel() {
    adoptButton->RemoveListener(*this, &DogDataWindowPopup::Adopt);
    OnCancelAdopt.Raise();
    PostSound("UiTapBack");
}

void DogDataWindowPopup::OnBackKey() {
    if (!HomeTutorialManager->IsTutorialActive()) Cancel();
}

void DogDataWindowPopup::DisableCancelAndCloseButtons() {
    cancelButton->interactable = closeButton->interactable = false;
    cancelButton->Host().Active(false);    // on an upright screen the tutorial's arrow needs its place
}
void DogDataWindowPopup::DisableButtonOverlay() { overlayButton->interactable = false; }

}    // namespace game
