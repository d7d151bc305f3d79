#include "MosraBackgroundCamera.h"

#include "engine/base/Process.h"
#include "engine/scene/Scenes.h"
#include "match3/board/setup/Match3BoardRenderer.h"

namespace game {

void MosraBackgroundCamera::OnCreate() {
    Keep(Match3BoardRenderer::OnBoardFinishedSetup.Subscribe([this](Match3BoardRenderer&) {
        auto borders = The<Scenes>().FindAllTagged("border");
        initialBorders.assign(borders.begin(), borders.end());
        Host().Active(true);    // it has hidden itself since it drew the previous board
        ActivateRender();
    }));
}

void MosraBackgroundCamera::ActivateRender() {
    ActiveBorders(true);
    copyCamera = true;
    ending.Stop();
    ending = CallLater(renderTime, [this] { DisableRender(); });
}

void MosraBackgroundCamera::DisableRender() {
    ActiveBorders(false);
    copyCamera = false;
    Host().Active(false);
    OnFinishRender.Raise();
}

void MosraBackgroundCamera::ActiveBorders(bool active) {
    for (auto& border : initialBorders)
        if (border) border->Active(active);
}

void MosraBackgroundCamera::OnFrame() {
    if (!copyCamera || !gameCamera) return;
    Host().Position(gameCamera->Host().Position());
    Host().Need<Camera>().size = gameCamera->size;
}

}    // namespace game
