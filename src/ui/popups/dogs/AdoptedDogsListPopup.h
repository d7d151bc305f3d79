#pragma once

#include "app/popups/BasePopup.h"
#include "ui/popups/dogs/DogItem2D.h"

namespace game {

class DogsController;
struct AdoptedDog;

// A drawer over the yard with a card for each adopted dog, to find or to rename it. That of the chosen dog stands out.
class AdoptedDogsListPopup : public BasePopup {
public:
    void Initialize() override;
    void SelectDogCard(DogController& dog);
    void UnSelectDogCard(DogController& dog);

    void Collapse() { animator->SetBool("Collapse", true); }
    void Expand() { animator->SetBool("Collapse", false); }
    void Cancel() override;
    void OnBackKey() override;
    void OnDisable() override { DestroyCards(); }

    Event<DogController&> OnAdoptedDogTapped;

    Ref<game::DogsController> DogsController;    // before Initialize; without it the list is empty
    Ref<DogItem2D> dogItem;                      // the template
    Ref<SceneObject> dogsListContainer;
    bool collapseOnExit = false;

private:
    void AddCard(const AdoptedDog& record);
    void DestroyCards();
    void OnAdoptedDogTappedHandler(DogController& dog) { OnAdoptedDogTapped.Raise(dog); }
    void OnChangeDogNameHandler(DogItem2D& card);
    void OnDogNameEnteredHandler(DogItem2D& card, const std::string& name);
    void OnDogNameCanceledHandler();

    std::vector<Ref<DogItem2D>> dogItems2DList;
    Ref<DogItem2D> currentActiveDogItem;
    bool canBeClosed = true;    // no dog is being renamed
    Connections listening, renaming;
};

}    // namespace game
