#pragma once

#include "data/Dog.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Label;
}

// The badges that tell of breeds which the player hasn't seen yet.
namespace game {

// The badge on the button of the adoption list.
class DogBtnAlertController : public Component {
public:
    void NewDogUnlocked(int quantity) { RefreshAlertIcon(quantity); }
    void RefreshAlertIcon(int quantity);

    Ref<SceneObject> alertIcon;
    Ref<Label> quantityText;
};

// The badge on the card of one breed.
class SingleDogAlertController : public Component {
public:
    void Initialize(DogType dogType) { RefreshIndicator(dogType); }
    void RefreshIndicator(DogType dogType);

    Ref<SceneObject> alertIcon;
};

}    // namespace game
