#include "BH_BoardCameraController.h"

#include "app/services/ServiceLocator.h"
#include "engine/scene/Camera.h"
#include "match3/board/BoardData.h"
#include "match3/engine/matches/StabilityChecker.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"
#include "match3/presentation/camera/CameraSize.h"
#include "services/session/GameConfigReaderService.h"

namespace game {

void BH_BoardCameraController::Init() {
    auto* main = Camera::Main();
    if (!main) return;
    cameraAspectRatio = main->Aspect();
    auto* reader = FindService<GameConfigReaderService>();
    auto& config = reader ? reader->GameConfig() : The<GameConfig>();
    float size = cameraAspectRatio < 1.5f ? config.IpadGameCameraSize : config.IphoneGameCameraSize;
    if (auto* centring = Host().FindBelow<CameraSize>()) size = std::max(size, centring->SizeToShowBoard());
    for (auto* camera : Host().FindAllBelow<Camera>(Include::All)) camera->size = size;
}

void BH_BoardCameraController::InitializeController() {
    initialX = Host().Position().x;
    Keep(CameraSize::OnFinishCameraScroll.Subscribe(this, &BH_BoardCameraController::HandleOnFinishCameraScroll));
    Keep(The<Screen>().OnResized.Subscribe(this, &BH_BoardCameraController::Init));
    Keep(StabilityChecker::Instance()->OnStableBoard.Subscribe([this] {
        if (!bgImage) bgImage = The<Scenes>().FindTagged("Background");
    }));
}

void BH_BoardCameraController::HandleOnFinishCameraScroll() {
    boardData = Match3BoardGameLogic::CurrentBoard();
    Init();
    auto* centring = Host().FindBelow<CameraSize>();
    int row = centring ? centring->TopRow() : 0;
    if (std::exchange(topRow, row) != row) OnTopRowChanged.Raise(row);
}

static void PlaceAtX(SceneObject& object, float x) {
    auto place = object.Position();
    object.Position({x, place.y, place.z});
}

void BH_BoardCameraController::OnFrame() {
    if (!shaking) return;
    if (!fading) {
        strength = 1;
        fading = Change(1, 0, shakeDuration, [this](float left) { strength = left; })
                     .Ease(Ease::Linear)
                     .Target(*this)
                     .Start();
        if (bgImage) initialX_bg = bgImage->Position().x;
        return;
    }
    PlaceAtX(Host(), initialX + shakeMaxDistance * strength * sideModifier);
    if (bgImage) PlaceAtX(*bgImage, initialX_bg + shakeMaxDistanceBackground * strength * sideModifier);
    sideModifier = -sideModifier;
    if (fading->IsRunning()) return;
    shaking = false;
    fading.reset();
    sideModifier = 1;
}

}    // namespace game
