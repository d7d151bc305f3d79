#include "LevelCamera.h"

#include "engine/scene/Camera.h"
#include "match3/flow/logic/ControllerManager.h"
#include "match3/presentation/camera/BH_BoardCameraController.h"
#include "match3/presentation/camera/CameraSize.h"
#include "match3/presentation/camera/MosraGameCameraOrientationListener.h"

namespace game {

BH_BoardCameraController& AddLevelCamera(SceneObject& object, ControllerManager& controllers) {
    auto& controller = object.Add<BH_BoardCameraController>();
    controller.shakeDuration = 0.5f;
    controller.shakeMaxDistance = 0.15f;
    controller.shakeMaxDistanceBackground = 0.04f;
    controllers.controllers.emplace_back(&controller);

    auto& eye = object.AddChild("Main Camera");
    eye.tag = "MainCamera";
    eye.LocalPosition({0, 0, -50});
    auto& camera = eye.Add<Camera>();
    eye.Add<CameraSize>().cameraCached = &camera;
    auto& listener = eye.Add<MosraGameCameraOrientationListener>();
    listener.LandscapeConfig = {
        .margin = 0.35f, .focusOffset = {-0.7f, 0, 0}, .enableScrollDelay = 1, .keptFree = {.left = 330, .right = 170}};
    listener.PortraitConfig = {.margin = 0.35f,
                               .focusOffset = {0, 0.6f, 0},
                               .enableScrollDelay = 1,
                               .keptFree = {.bottom = 190, .top = 340},
                               .showsAllRows = true};
    return controller;
}

}    // namespace game
