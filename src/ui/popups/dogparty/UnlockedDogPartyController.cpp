#include "UnlockedDogPartyController.h"

#include "app/sound/ISoundEventListener.h"
#include "data/Dog.h"
#include "engine/base/Translations.h"
#include "engine/ui/Label.h"
#include "home/dogs/views/DogMapController.h"
#include "match3/flow/endparty/PartyBehaviours.h"
#include "ui/popups/dogs/DogModelCopy.h"

namespace game {

void UnlockedDogPartyController::OnCreate() {
    animator = &Host().Need<Animator>();
    canvasGroup = dogContainer->Find<Group>();
}

void UnlockedDogPartyController::OnFrame() {
    if (dogMapPrefInstance && canvasGroup) dogMapPrefInstance->SetAlpha(canvasGroup->opacity);
}

void UnlockedDogPartyController::Init(const Dog& dog) {
    dogUnlocked = &dog;
    if (breedLabel) breedLabel->text = Translate("Dog/" + dog.raceKeyId);
    dogContainer->DestroyChildrenNow();
    dogMapPrefInstance = CopyDogModel(*dogUnlocked, *dogContainer, 1);
}

void UnlockedDogPartyController::RunParty(std::function<void()> onComplete) {
    animator->SetTrigger("Run");
    PostSound("NewItem_Reward");
    if (dogMapPrefInstance) {
        // This comes before the activation, or the dog would begin the idle animations that it has in the adoption
        // panel.
        dogMapPrefInstance->LevelCompleted(true);
        dogMapPrefInstance->Host().Active(true);
        dogMapPrefInstance->SetAlpha(1);
    }
    auto* end = animator->FindBehaviour<UnlockedDogPartyCompleteStateBehavior>();
    if (end && onComplete) end->Add(std::move(onComplete));
}

void UnlockedDogPartyController::Continue() {
    if (animator) animator->SetTrigger("Continue");
}

void UnlockedDogPartyController::Close() {
    if (animator) animator->SetTrigger("Close");
}

void UnlockedDogPartyController::StartDogAnim() {
    if (dogMapPrefInstance) dogMapPrefInstance->StartUnlockedParty();
}

void UnlockedDogPartyController::FinishDogAnim() {
    if (dogMapPrefInstance) dogMapPrefInstance->FinishUnlockedParty();
}

}    // namespace game
