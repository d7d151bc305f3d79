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

bool TakeTurnToAppear() {
    double now = The<Clock>().Now();
    return std::exchange(The<LastLatePicture>().shownAt, now) != now;
}

void LatePicture::Show(const Sprite* sprite) {
    picture = sprite;
    auto& image = Host().Need<Image>();
    image.Enabled(sprite && image.sprite == sprite);
}

void LatePicture::OnFrame() {
    auto& image = Host().Need<Image>();
    if (!std::exchange(isLaidOut, true) || !picture || image.IsEnabled() || !IsTopOnScreen(image.OwnArea())) return;
    if (!TakeTurnToAppear()) return;
    image.sprite = picture;
    image.Enabled(true);
    image.colour.a = 0;
    Change(0.0f, 1.0f, 0.15, [&image](float alpha) { image.colour.a = alpha; }).Target(image);
}

}    // namespace game
