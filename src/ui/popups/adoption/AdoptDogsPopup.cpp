#include "AdoptDogsPopup.h"

#include "app/popups/PopUpManager.h"
#include "app/tutorials/HomeTutorialManager.h"
#include "services/economy/DogsDataManagerService.h"
#include "services/save/Savegame.h"
#include "ui/home/counters/UICoinsController.h"
#include "ui/popups/adoption/DogItemCard.h"

namespace game {

void AdoptDogsPopup::Init(const std::vector<std::shared_ptr<AdoptedDog>>& adoptionList) {
    Initialize();
    uICoinsController->Init();
    closeBtn->Active(!HomeTutorialManager->IsTutorialActive());
    windowEvents = {};
    DestroyDogCards();

    std::vector<const Dog*> adoptedDogs;
    for (auto* dog : DogsDataManagerService->GetDogsByLevel()) {
        if (std::ranges::any_of(adoptionList, [&](auto& record) { return record->dogType == dog->dogType; }))
            adoptedDogs.push_back(dog);
        else AddCard(*dog, false);
    }
    for (auto* dog : adoptedDogs) AddCard(*dog, true);
    for (int i = 0; i < numberOfUnknownDogs; ++i)
        unknownDogs.emplace_back(&Copy(*unknownLockedDogItemCard, dogsListContainer.Get()));
    dogsListContainer->Need<engine::Area>().AnchoredPosition({});
}

void AdoptDogsPopup::AddCard(const Dog& dog, bool isAdopted) {
    auto& card = Copy(*dogItemCard, dogsListContainer.Get());
    cardEvents += card.OnTapDogItemCard.Subscribe([this, &dog](DogItemCard&) { InitializeDogDataWindow(dog); });
    cardEvents += card.OnAdoptWithoutCost.Subscribe([this](DogType type) { OnAdoptDogWithoutCost.Raise(type); });
    cardEvents +=
        card.OnItemCardVisible.Subscribe([this](DogType type) { DogsDataManagerService->UpdateViewedDog(type); });
    card.Init(dog, isAdopted);
    adoptedDogPopupItemList.push_back({&card.Host(), &dog});
}

void AdoptDogsPopup::DestroyDogCards() {
    cardEvents.Disconnect();
    for (auto& item : std::exchange(adoptedDogPopupItemList, {}))
        if (item.dogCardPrefab) item.dogCardPrefab->DestroyNow();
    for (auto& placeholder : std::exchange(unknownDogs, {}))
        if (placeholder) placeholder->DestroyNow();
}

void AdoptDogsPopup::SetDogCardStatus(bool status) {
    for (auto& item : adoptedDogPopupItemList)
        if (item.dogCardPrefab) item.dogCardPrefab->Active(status);
}

// ---- The window of a breed

void AdoptDogsPopup::InitializeDogDataWindow(const Dog& dog) {
    DogsDataManagerService->UpdateViewedDog(dog.dogType);    // its card was tapped perhaps before it had faded in
    dogDataWindowPopup = &PopUpManager::Instance()->PreloadPopUp<DogDataWindowPopup>(PopUpType::DogDataWindowPopup);
    ShowDogDataWindow(dog);
}

void AdoptDogsPopup::ShowDogDataWindow(const Dog& dog) {
    windowEvents = {};
    windowEvents += dogDataWindowPopup->OnCancelAdopt.Subscribe(this, &AdoptDogsPopup::OnCancelAdoptHandler);
    windowEvents += dogDataWindowPopup->OnAdoptDog.Subscribe([this](const Dog& chosen) { OnDogAdopted.Raise(chosen); });
    dogDataWindowPopup->Init(dog);
    SetDogCardStatus(false);
    OnPlaySoundByShowingDogDataWindow.Raise("UiDogInfo");
    PopUpManager::Instance()->Show(PopUpType::DogDataWindowPopup, true);
}

void AdoptDogsPopup::HideDogDataWindow() {
    windowEvents.Disconnect();
    if (dogDataWindowPopup) dogDataWindowPopup->Close();
}

void AdoptDogsPopup::OnCancelAdoptHandler() {
    HideDogDataWindow();
    SetDogCardStatus(true);
}

// ---- Leaving

void AdoptDogsPopup::OnBackKey() {
    if (!HomeTutorialManager->IsTutorialActive()) CloseAdoptPopup();
}

// Hidden behind a breed's window, the list keeps its cards.
void AdoptDogsPopup::OnDisable() {
    if (!dogDataWindowPopup) DestroyDogCards();
}

}    // namespace game
