#include "FadeService.h"

#include "engine/scene/Scenes.h"

namespace game {

static const TypeTable fadeTypes{Type::Of<FadeService, LoadableComponent>("Services.FadeService")};

void FadeService::Execute() {
    LoadableComponent::Execute();
    view = &Copy(*fadeView).Need<FadeVisualController>();
    view->Init(fadeSprite);
    view->Hide();
    The<Scenes>().KeepAcrossScenes(view->Host());
}

void FadeService::FadeIn(double seconds, std::function<void()> onComplete) {
    view->FadeIn(seconds, std::move(onComplete));
}
void FadeService::FadeOut(double seconds, std::function<void()> onComplete) {
    view->FadeOut(seconds, std::move(onComplete));
}

// ---- The cover

void FadeVisualController::FadeIn(double seconds, std::function<void()> onComplete) {
    Fade(1, 0, seconds, Ease::OutSine, [this, onComplete = std::move(onComplete)] {
        Hide();
        if (onComplete) onComplete();
    });
}

void FadeVisualController::FadeOut(double seconds, std::function<void()> onComplete) {
    Fade(0, 1, seconds, Ease::InSine, std::move(onComplete));
}

void FadeVisualController::Fade(float from, float to, double seconds, Ease ease, std::function<void()> onComplete) {
    fading.Kill();
    Show();
    auto setAlpha = [image = fadeImage](float alpha) { image->colour.a = alpha; };
    setAlpha(from);
    fading = Change(from, to, seconds, setAlpha).Ease(ease).Target(*this).OnComplete(std::move(onComplete));
}

}    // namespace game
