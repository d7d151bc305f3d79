#include "LatePicture.h"

#include "engine/base/Clock.h"
#include "engine/base/Process.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Camera.h"

namespace game {

namespace {
struct LastLatePicture {
    double shownAt = -1;
};
}    // namespace

bool IsTopOnScreen(const engine::Area& element) {
    auto* canvas = element.Host().FindAbove<Canvas>();
    auto corners = element.WorldCorners();
    Rect screen{{}, The<Screen>().Size()};
    return canvas && (screen.Contains(canvas->ToScreen(corners[1])) || screen.Contains(canvas->ToScreen(corners[2])));
}

bool IsCardSeen(const SceneObject& card) {
    return Group::On(card).opacity == 1 && IsTopOnScreen(card.Need<engine::Area>());
}

void LatePicture::Show(const Sprite* sprite) {
    picture = sprite;
    auto& image = Host().Need<Image>();
    image.Enabled(sprite && image.sprite == sprite);
}

bool LatePicture::IsShown() const {
    auto& image = Host().Need<Image>();
    return image.IsEnabled() && image.colour.a == 1;
}

void LatePicture::OnFrame() {
    auto& image = Host().Need<Image>();
    if (!std::exchange(isLaidOut, true) || !picture || image.IsEnabled() || !IsTopOnScreen(image.OwnArea())) return;
    double now = The<Clock>().Now();
    if (std::exchange(The<LastLatePicture>().shownAt, now) == now) return;
    image.sprite = picture;
    image.Enabled(true);
    image.colour.a = 0;
    Change(0.0f, 1.0f, 0.15, [&image](float alpha) { image.colour.a = alpha; }).Target(image);
}

}    // namespace game
