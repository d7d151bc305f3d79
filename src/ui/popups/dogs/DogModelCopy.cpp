#include "DogModelCopy.h"

#include "app/services/ServiceLocator.h"
#include "home/dogs/views/DogMapController.h"
#include "services/economy/DogsDataManagerService.h"

namespace game {

DogMapController* CopyDogModel(const Dog& breed, SceneObject& container, float scale) {
    SceneObject* pattern = breed.dogShopPrefab;
    if (!pattern) return nullptr;
    auto& model = Copy(*pattern, &container);
    model.Active(false);
    model.LocalScale({scale, scale, scale});
    auto& controller = model.Need<DogMapController>();
    if (controller.SetTransformValuesToDefault()) {
        model.LocalPosition({});
        model.LocalRotation(Rotation::Of(Service<DogsDataManagerService>().DogCommonConfig().dogPopupRotation));
    }
    return &controller;
}

}    // namespace game
