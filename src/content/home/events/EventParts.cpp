#include "EventParts.h"

#include "app/sound/SoundComponents.h"
#include "content/home/hud/HudParts.h"
#include "content/level/hud/Motions.h"
#include "ui/events/EventButton.h"
#include "ui/popups/PopupTimer.h"

namespace game {

Image& AddEventEmblem(SceneObject& root, std::string_view emblem) {
    root.Need<engine::Area>().Size({150, 170});
    root.Add<Image>().colour = Colour().WithAlpha(0);
    root.Add<Button>();
    root.Add<ButtonSound>();
    return AddImage(root, "emblem", emblem).PlaceAt(at::top, {0, -72}, {140, 140});
}

EventButtonParts AddEventButton(SceneObject& root, std::string_view emblem) {
    root.Add<engine::Area>();
    auto& picture = AddEventEmblem(root, emblem);
    return {root.Need<Button>(), picture, AddButtonTimer(root)};
}

Button& AddEventButton(EventButton& view, std::string_view emblem, std::string_view token, Vector2 tokenPlace) {
    auto parts = AddEventButton(view.Host(), emblem);
    auto& swaying = AddImage(parts.emblem, "token", token).PlaceAt(at::centre, tokenPlace, {102, 102});
    view.animator = &Sway(swaying.OwnArea(), 7, 3).Host().Need<Animator>();
    view.timer = &parts.timer;
    auto badge = AddBadge(parts.emblem);
    view.btnAlert = &badge.icon;
    view.alertQuantity = &badge.number;
    view.trailReceiver = &view.Host();
    return parts.button;
}

}    // namespace game
