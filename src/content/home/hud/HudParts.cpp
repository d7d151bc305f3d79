#include "HudParts.h"

#include "app/sound/SoundComponents.h"
#include "content/level/hud/Motions.h"

namespace game {

HudBadge AddBadge(Under button) {
    auto& icon = AddImage(button, "badge", "interface/badge").PlaceAt(at::topRight, {-14, -14}, {58, 58});
    auto& number = AddNumber(icon, "number", 38, style::title.outline).Fill(9, 6, 9, 4);
    PopIn(icon.OwnArea()).Host().Active(false);
    return {icon.Host(), number};
}

Button& AddHudButton(Under parent, std::string name, std::string_view art, Vector2 size) {
    auto& button = AddButton(parent, std::move(name), art).PlaceAt(at::centre, {}, size);
    button.Host().Add<ButtonSound>();
    return button;
}

Label& AddCaption(Button& button, std::string term) {
    float width = button.OwnArea().Size().x + 22;
    return AddLine(button, "caption", std::move(term), {.size = 38, .outlineWidth = 5}, Colour())
        .PlaceAt(at::bottom, {0, 10}, {width, 46});
}

}    // namespace game
