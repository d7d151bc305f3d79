#include "AdoptedDogsListPopup.h"

#include "app/popups/PopUpManager.h"
#include "engine/ui/InputField.h"
#include "engine/ui/ScrollView.h"
#include "home/dogs/actor/DogController.h"
#include "home/dogs/yard/DogsController.h"
#include "services/economy/DogsDataManagerService.h"
#include "services/save/SavegameManagerService.h"
#include "ui/popups/settings/NamePopups.h"

namespace game {

void AdoptedDogsListPopup::Initialize() {
    BasePopup::Initialize();
    DestroyCards();
    Expand();
    listening += game::DogsController::OnDogSelected.Subscribe(this, &AdoptedDogsListPopup::SelectDogCard);
    listening += game::DogsController::OnDogUnselected.Subscribe(this, &AdoptedDogsListPopup::UnSelectDogCard);
    canBeClosed = true;
    if (!DogsController) return;
    for (auto& record : SavegameManagerService->AdoptedDogsList()) AddCard(*record);
    if (auto* view = dogsListContainer->FindAbove<ScrollView>()) view->ShowBeginning();
    if (DogsController->dogSelected) SelectDogCard(*DogsController->dogSelected);
}

void AdoptedDogsListPopup::AddCard(const AdoptedDog& record) {
    auto* breed = record.dogType == DogType{} ? DogsDataManagerService->GetDog(record.id)
                                              : DogsDataManagerService->GetDog(record.dogType);
    if (!breed) return;    // only a later version has it, so the dog isn't in the yard either
    auto& card = Copy(*dogItem, dogsListContainer.Get());
    card.ID = record.id;
    card.DogType = record.dogType;
    card.DogName(record.dogName);
    card.DogPortrait(breed->imagePortrait);
    auto& inYard = DogsController->currentDogs;
    auto dog = std::ranges::find_if(
        inYard, [&](auto& one) { return one && one->AdoptedDog && one->AdoptedDog->id == record.id; });
    if (dog != inYard.end()) card.ItemDogController = *dog;
    listening += card.OnTap.Subscribe(this, &AdoptedDogsListPopup::OnAdoptedDogTappedHandler);
    listening += card.OnChangeDogName.Subscribe(this, &AdoptedDogsListPopup::OnChangeDogNameHandler);
    dogItems2DList.emplace_back(&card);
    card.Host().Active(true);
}

void AdoptedDogsListPopup::DestroyCards() {
    listening = {};
    renaming = {};
    for (auto& card : std::exchange(dogItems2DList, {}))
        if (card) card->Host().DestroyNow();
}

// ---- The chosen dog

void AdoptedDogsListPopup::SelectDogCard(DogController& dog) {
    for (auto& card : dogItems2DList) {
        card->Selected = card->ItemDogController.Get() == &dog;
        if (!card->Selected) continue;
        currentActiveDogItem = card;
        if (auto* view = dogsListContainer->FindAbove<ScrollView>()) view->Reveal(card->Host().Need<engine::Area>());
    }
}

void AdoptedDogsListPopup::UnSelectDogCard(DogController& dog) {
    for (auto& card : dogItems2DList) {
        if (card->ItemDogController.Get() != &dog) continue;
        card->Selected = false;
        if (currentActiveDogItem == card) currentActiveDogItem = nullptr;
    }
}

// ---- Renaming

void AdoptedDogsListPopup::OnChangeDogNameHandler(DogItem2D& card) {
    if (!canBeClosed) return;
    if (currentActiveDogItem.Get() != &card) card.Tap();
    auto& popup = PopUpManager::Instance()->PreloadPopUp<EnterDogNamePopup>(PopUpType::EnterDogName);
    popup.dogItem2D = &card;
    popup.Initialize();
    popup.inputField->Text(DogsDataManagerService->GetCurrentDogName(card.ID));
    renaming += popup.OnDogNameEntered.Subscribe(
        [this](Ref<DogItem2D> renamed, const std::string& name) { OnDogNameEnteredHandler(*renamed, name); });
    renaming += popup.OnInputCancel.Subscribe([this](Ref<DogItem2D>) { OnDogNameCanceledHandler(); });
    PopUpManager::Instance()->Show(PopUpType::EnterDogName, false);    // hidden, the list would lose its cards
    canBeClosed = false;
}

void AdoptedDogsListPopup::OnDogNameEnteredHandler(DogItem2D& card, const std::string& name) {
    DogsDataManagerService->ChangeDogName(card.ID, name);
    card.DogName(name);
    DogsController->ShowCurrentDogName();    // a tap would let go of the dog
    OnDogNameCanceledHandler();
}

void AdoptedDogsListPopup::OnDogNameCanceledHandler() {
    canBeClosed = true;
    renaming.Disconnect();
}

// ---- Leaving

void AdoptedDogsListPopup::Cancel() {
    if (collapseOnExit) Collapse();
    else BasePopup::Cancel();
}

void AdoptedDogsListPopup::OnBackKey() {
    if (canBeClosed) Cancel();
}

}    // namespace game
