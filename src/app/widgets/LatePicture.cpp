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

bool IsOnScreen(const engine::Area& element) {
    auto seen = OnScreen(element).Common({{}, The<Screen>().Size()}).size;
    return seen.x > 0 && seen.y > 0;
}

bool IsCardSeen(const SceneObject& card) {
    auto place = OnScreen(card.Need<engine::Area>());
    Rect screen{{}, The<Screen>().Size()};
    auto isSeenAt = [&](float x) { return screen.Contains(place.At({x, 1})) && screen.Contains(place.At({x, 0.75f})); };
    return Group::On(card).opacity == 1 && (isSeenAt(0) || isSeenAt(1));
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
    if (!std::exchange(isLaidOut, true) || !picture || image.IsEnabled() || !IsOnScreen(image.OwnArea())) return;
    if (!TakeTurnToAppear()) return;
    image.sprite = picture;
    image.Enabled(true);
    image.colour.a = 0;
    Change(0.0f, 1.0f, 0.15, [&image](float alpha) { image.colour.a = alpha; }).Target(image);
}

}    // namespace game
