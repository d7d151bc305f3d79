#include "SettingsButtons.h"

#include "content/popups/PopupParts.h"

namespace game {

SettingsSoundControlHelper::SoundButtons AddSoundSwitch(Image& view, const std::string& name, std::string term,
                                                        float x) {
    auto& place = AddElement(view, name).PlaceAt(at::centre, {x, 22});
    auto& on = AddRoundButton(place, name + " on", "interface/" + name, 150);
    auto& off = AddRoundButton(place, name + " off", "interface/" + name, 150);
    off.Host().Need<Image>().colour = Colour::Hex(0xb0a8a8);
    AddImage(off, "stroke", "level/struck-out").Fill(10, 14, 10, 6);
    AddLine(place, "name", std::move(term), {.size = 42, .outlineWidth = 5}, Colour())
        .PlaceAt(at::centre, {0, -106}, {180, 48});
    return {&on, &off};
}

Button& AddIconButton(Image& panel, std::string name, std::string_view art, std::string term, std::string_view icon) {
    auto& button = AddTextButton(panel, std::move(name), art, std::move(term));
    button.Host().FindBelow<Label>()->Fill(110, 24, 30, 6);
    AddImage(button, "icon", icon).PlaceAt(at::left, {68, 8}, {76, 76});
    return button;
}

}    // namespace game
