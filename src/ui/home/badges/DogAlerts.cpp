#include "DogAlerts.h"

#include "app/services/ServiceLocator.h"
#include "engine/base/Strings.h"
#include "engine/ui/Label.h"
#include "services/economy/DogsDataManagerService.h"

namespace game {

void DogBtnAlertController::RefreshAlertIcon(int quantity) {
    alertIcon->Active(quantity > 0);
    quantityText->text = ToText(quantity);
}

void SingleDogAlertController::RefreshIndicator(DogType dogType) {
    auto& dogs = Service<DogsDataManagerService>();
    auto* dog = dogs.GetDog(dogType);
    alertIcon->Active(dog && dogs.IsDogUnlocked(*dog) && !dogs.DogHasBeenViewed(*dog));
}

}    // namespace game
