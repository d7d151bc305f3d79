#pragma once

#include "ui/popups/adoption/DogDataWindowPopup.h"

#include <memory>

namespace game {

class DogItemCard;
class UICoinsController;
struct AdoptedDog;

struct AdoptDogPopupItem {
    Ref<SceneObject> dogCardPrefab;
    const Dog* dog = nullptr;
};

// All breeds: first those that the player hasn't got, in the order in which they unlock. A tap on one opens its window.
// The opener adopts, and closes the list, also when the player asks to leave.
class AdoptDogsPopup : public BasePopup {
public:
    void Init(const std::vector<std::shared_ptr<AdoptedDog>>& adoptionList);
    void DestroyDogCards();
    void SetDogCardStatus(bool status);
    void CloseAdoptPopup() { OnCloseAdoptDogPopup.Raise(); }

    void InitializeDogDataWindow(const Dog& dog);
    void ShowDogDataWindow(const Dog& dog);
    void HideDogDataWindow();
    DogDataWindowPopup* DataWindowPopup() const { return dogDataWindowPopup.Get(); }    // null until one was opened

    Event<const Dog&> OnDogAdopted;    // DataWindowPopup() has the dog's name
    Event<> OnCloseAdoptDogPopup;
    Event<DogType> OnAdoptDogWithoutCost;
    Event<const std::string&> OnPlaySoundByShowingDogDataWindow;

    Ref<SceneObject> closeBtn, dogsListContainer;
    Ref<DogItemCard> dogItemCard;                 // both are templates
    Ref<SceneObject> unknownLockedDogItemCard;    // of a breed that only the season pass brings
    int numberOfUnknownDogs = 0;
    Ref<UICoinsController> uICoinsController;

    void OnBackKey() override;
    void OnDisable() override;

private:
    void AddCard(const Dog& dog, bool isAdopted);
    void OnCancelAdoptHandler();

    Ref<DogDataWindowPopup> dogDataWindowPopup;
    std::vector<AdoptDogPopupItem> adoptedDogPopupItemList;
    std::vector<Ref<SceneObject>> unknownDogs;
    Connections cardEvents, windowEvents;
};

}    // namespace game
