#include "DogShowcase.h"

#include "app/services/ServiceLocator.h"
#include "content/popups/PopupParts.h"
#include "services/economy/DogsDataManagerService.h"
#include "ui/popups/dogs/DogShowcaseController.h"

namespace game {

void BuildDogShowcase(Scene& scene) {
    auto& showcase = scene.Add("Showcase").Add<DogShowcaseController>();
    showcase.dogList = Service<DogsDataManagerService>().dogsList;
    showcase.horizontalSeparation = 0.85f;
    showcase.container = &showcase.Host();

    // They face the camera, which sees their row at a slant, so that it fits the narrowest screen.
    const auto view = Rotation::Of({24, 150, 0});
    float length = showcase.horizontalSeparation * static_cast<float>(showcase.dogList->dogs.size() - 1);
    auto& eye = scene.Add("Main Camera");
    eye.tag = "MainCamera";
    eye.LocalRotation(view);
    eye.LocalPosition(Vector3{length / 2, 0, 0} - view * Vector3{0, 0, 40});
    auto& camera = eye.Add<Camera>();
    camera.size = length * 0.36f;
    camera.drawsWithDepth = true;
    camera.clears = true;
    camera.background = Colour::Hex(0x9bd96a);

    auto& canvas = MakeCanvas(scene.Add("Canvas"));
    AddTextButton(canvas, "sit", "button-green", "ShowcaseSitKeyId")
        .PlaceAt(at::bottom, {-400, 100})
        .Wire(showcase, &DogShowcaseController::Sit);
    AddTextButton(canvas, "down", "button-green", "ShowcaseDownKeyId")
        .PlaceAt(at::bottom, {0, 100})
        .Wire(showcase, &DogShowcaseController::Down);
    AddTextButton(canvas, "stand", "button-green", "ShowcaseStandKeyId")
        .PlaceAt(at::bottom, {400, 100})
        .Wire(showcase, &DogShowcaseController::Pose);
    AddRoundButton(canvas, "home", "interface/house", 120)
        .PlaceAt(at::topLeft, {90, -90})
        .Wire(showcase, &DogShowcaseController::BackToHome);
}

}    // namespace game
