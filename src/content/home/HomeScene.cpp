#include "HomeScene.h"

#include "app/splash/SplashPresenters.h"
#include "app/startup/InitGameLoader.h"
#include "content/popups/PopupFrame.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "home/builder/building/BuilderController.h"
#include "home/builder/building/BuilderInputController.h"
#include "home/builder/circuits/NewCircuitController.h"
#include "home/builder/loading/NavMeshController.h"
#include "home/builder/loading/YardLoader.h"
#include "home/builder/zones/GridZoneController.h"
#include "home/dogs/yard/DogMovementInputController.h"
#include "home/dogs/yard/DogsController.h"
#include "home/flow/HomeFSM.h"
#include "ui/home/camera/VirtualCameraSelector.h"

namespace game {

static void AddPlayButton(SceneObject& root, HomeFSM& machine) {
    auto& canvas = MakeCanvas(root);
    auto& button =
        AddTextButton(canvas, "play", "button-green", "PlayKeyId", {300, 112}).PlaceAt(at::bottomRight, {-190, 90});
    button.Host().FindBelow<Label>()->style.size = 66;
    button.Wire(machine, &HomeFSM::PlayNextLevel);
    auto& plate = AddImage(button, "plate", "interface/ribbon").PlaceAt(at::top, {0, 28}, {330, 76});
    TextStyle lettering = style::title;
    lettering.size = 40;
    machine.nextLevelLabel = &AddLabel(plate, "level", {}, lettering).PlaceAt(at::centre, {0, 6}, {200, 56});
}

// Keeps the player's hands off the yard while the backend is asked. Popups lie above it.
static void AddWaitingCover(SceneObject& root) {
    auto& canvas = MakeCanvas(root);
    canvas.sortingLayer = "Popups";
    canvas.sortingOrder = -1;
    auto& cover = AddImage(canvas, "loading", Colour::Hex(0x3a2013, 0.4f)).Fill();
    AddText(cover, "text", "LoadingKeyId", {.size = 72, .outlineWidth = 5}, {}).PlaceAt(at::centre, {}, {900, 120});
    cover.Host().Active(false);
    auto& presenter = root.Add<CanvasLoadingPresenter>();
    presenter.loadingScreen = &cover.Host();
    presenter.AnswerChannel();
}

void AddHome(Scene& scene, const YardLogic& yard, DogsController& dogs, VirtualCameraSelector& cameras) {
    auto& machine = scene.Add("Home FSM").Add<HomeFSM>();
    machine.initializeGameInAnyScene = &scene.Add("Loader").Add<InitializeGameInAnyScene>();
    machine.dogsController = &dogs;
    machine.dogMovementInputController = &dogs.Host().Need<DogMovementInputController>();
    machine.builderController = &yard.builder;
    machine.builderInputController = &yard.input;
    machine.newCircuitController = &yard.circuits;
    machine.navMeshController = &yard.navigation;
    machine.gridZoneController = &yard.zones;
    machine.virtualCameraSelector = &cameras;
    machine.yardLoading = &yard.loading;
    yard.loading.loadsAtStart = false;
    AddPlayButton(scene.Add("Canvas"), machine);
    AddWaitingCover(scene.Add("Waiting Cover"));
}

}    // namespace game
