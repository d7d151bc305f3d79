#include "LevelCamera.h"

#include "content/stage/StageParts.h"
#include "engine/scene/Camera.h"
#include "match3/board/BoardData.h"
#include "match3/flow/logic/ControllerManager.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"
#include "match3/presentation/camera/BH_BoardCameraController.h"
#include "match3/presentation/camera/CameraSize.h"
#include "match3/presentation/camera/MosraGameCameraOrientationListener.h"

namespace game {

namespace {

// Where the dog sits below the board, this raises the board, as far as there is room above it. A tutorial needs that
// room for its texts.
class RoomForDog : public Component {
public:
    void OnCreate() override {
        Keep(CameraSize::OnFinishCameraScroll.Subscribe([this] {
            centre = Host().Position().y;
            jumps = true;
        }));
        Keep(The<Screen>().OnResized.Subscribe([this] { jumps = true; }));
    }

    void OnLateFrame() override {
        auto* board = Match3BoardGameLogic::CurrentBoard();
        if (!board) return;
        auto& camera = Host().Need<Camera>();
        auto& centring = Host().Need<CameraSize>();
        float spare = camera.size - static_cast<float>(board->numRows - centring.TopRow()) / 2 - centring.margin;
        float part = Match3BoardGameLogic::Instance()->IsInTutorial ? 0 : PartBelowBoard(camera.Aspect());
        float wanted = std::clamp(part * 2 * camera.size - spare, 0.0f, std::max(spare, 0.0f));
        float step = 2 * The<Clock>().Delta();
        raised = std::exchange(jumps, false) ? wanted : std::clamp(wanted, raised - step, raised + step);
        auto place = Host().Position();
        Host().Position({place.x, centre - raised, place.z});
    }

private:
    float centre = 0, raised = 0;
    bool jumps = false;
};

}    // namespace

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
    eye.Add<RoomForDog>();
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
