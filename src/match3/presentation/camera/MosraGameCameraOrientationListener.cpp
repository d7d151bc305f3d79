#include "MosraGameCameraOrientationListener.h"

#include "app/popups/MosraOrientationManager.h"
#include "engine/scene/Camera.h"
#include "match3/board/setup/Match3BoardRenderer.h"
#include "match3/flow/logic/BoardCameraController.h"
#include "match3/flow/logic/ControllerManager.h"
#include "match3/presentation/camera/CameraSize.h"
#include "match3/presentation/camera/MosraBackgroundCamera.h"

namespace game {

// The level may be loaded before this component starts.
void MosraGameCameraOrientationListener::OnCreate() {
    Keep(Match3BoardRenderer::OnBoardFinishedSetup.Subscribe(
        [this](Match3BoardRenderer&) { Configure(PresentOrientation()); }));
}

void MosraGameCameraOrientationListener::OnStart() {
    if (auto* manager = EnableAutorotation ? MosraOrientationManager::Instance() : nullptr)
        Keep(manager->OnOrientationChanged.Subscribe(this,
                                                     &MosraGameCameraOrientationListener::HandLeOnOrientationChanged));
}

// Asks the screen itself: the orientation manager knows nothing before its first frame.
MosraScreenOrientation MosraGameCameraOrientationListener::PresentOrientation() const {
    if (!EnableAutorotation) return ForcedOrientation;
    return The<Screen>().Aspect() > 1 ? MosraScreenOrientation::Landscape : MosraScreenOrientation::Portrait;
}

void MosraGameCameraOrientationListener::HandLeOnOrientationChanged(MosraScreenOrientation orientation) {
    Configure(orientation);
    if (BGCamera) BGCamera->Host().Active(true);
}

void MosraGameCameraOrientationListener::Configure(MosraScreenOrientation orientation) {
    auto& config = orientation == MosraScreenOrientation::Landscape ? LandscapeConfig : PortraitConfig;
    if (auto* controller = FindController<BoardCameraController>()) controller->SetConfiguration(config);
    Host().Need<CameraSize>().SetConfiguration(config);
}

}    // namespace game
