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

namespace game {

void DogDataWindowPopup::Init(const Dog& breed) {
    Initialize();
    dog = &breed;
    alpha = 0;
    adoptButton->AddListener(*this, &DogDataWindowPopup::Adopt);
    ActivateButtons();
    HideError();
    ShowModel();
    price->text = ToText(breed.price);
    race->text = Translate(dogCategory + "/" + breed.raceKeyId);
    description->text = Translate(dogCategory + "/" + breed.descriptionKeyId);
    happiness->text = Format("+ {0}", breed.happiness);
    if (GetName().empty()) GetRandomName();
}

// ---- The model

void DogDataWindowPopup::ShowModel() {
    constexpr float scale = 200;
    DestroyModel();
    SceneObject* pattern = dog->dogShopPrefab;
    if (!pattern) return;
    dogMapPrefab = &Copy(*pattern, dogMapPrefabContainer.Get());
    dogMapPrefab->Active(false);    // what it is told counts when it is enabled
    dogMapPrefab->LocalScale({scale, scale, scale});
    dogMapController = dogMapPrefab->Find<DogMapController>();
    if (dogMapController) {
        if (dogMapController->SetTransformValuesToDefault()) {
            dogMapPrefab->LocalPosition({});
            dogMapPrefab->LocalRotation(Rotation::Of(DogsDataManagerService->DogCommonConfig().dogPopupRotation));
        }
        dogMapController->Initialize(onBreakIdleAnimationTiming, onGlassAnimationTiming, true);
    }
    dogMapPrefab->Active(true);
}

void DogDataWindowPopup::DestroyModel() {
    if (dogMapPrefab) dogMapPrefab->DestroyNow();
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

void DogDataWindowPopup::GetRandomName() {
    HideError();
    inputField->Text(DogsDataManagerService->GetRandomDogName());
}

bool DogDataWindowPopup::IsValid() {
    if (!GetName().empty()) return true;
    uiErrorMessage->ShowError(Translate("NameRequiredErrorKeyId"));
    return false;
}

void DogDataWindowPopup::HideError() { uiErrorMessage->errorLabel->Host().Active(false); }

// ---- The buttons

void DogDataWindowPopup::Adopt() {
    if (!IsValid()) return;
    HideError();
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
}
void DogDataWindowPopup::DisableButtonOverlay() { overlayButton->interactable = false; }

}    // namespace game
