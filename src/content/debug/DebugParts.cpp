#include "DebugParts.h"

#include "engine/ui/DebugGui.h"

namespace game::debugparts {

static constexpr Colour sheetColour = Colour::Hex(0x161a22, 0.88f), keyColour = Colour::Hex(0x46536b),
                        markColour = Colour::Hex(0x6cc4ff);
static constexpr int orderAbovePopups = 30000;

Canvas& AddScreen(SceneObject& root) {
    auto& canvas = MakeCanvas(root.AddChild("Buttons"));
    auto& gui = root.Add<DebugGui>();
    canvas.match = 1;
    canvas.sortingLayer = gui.sortingLayer = "Popups";
    canvas.sortingOrder = orderAbovePopups;
    gui.sortingOrder = orderAbovePopups + 1;
    return canvas;
}

Layout& AddSheet(Under parent, std::string name, Vector2 fromTopRight) {
    auto& sheet = AddColumn(parent, std::move(name), gap).Pad({gap, gap, gap, gap}).Align(at::topLeft).FitContent();
    sheet.Host().Add<Image>().colour = sheetColour;
    sheet.OwnArea().pivot = at::topRight;
    return sheet.PlaceAt(at::topRight, fromTopRight);
}

static Label& AddWords(Under parent, const std::string& text, Colour colour = {}) {
    auto style = DebugGui::Lettering(26);
    style.colour = colour;
    return AddLabel(parent, "text", text, style).Fill(6, 0, 6, 0);
}

Layout& AddKeys(Under sheet, const std::string& heading, int columns) {
    if (!heading.empty()) {
        float width = (keySize.x + gap) * static_cast<float>(columns) - gap;
        AddWords(sheet, heading, markColour).PlaceAt(at::centre, {}, {width, 28}).style.align = at::left;
    }
    return AddGrid(sheet, "keys", keySize, {gap, gap}, columns).Align(at::topLeft).FitContent();
}

static SceneObject& AddFace(Under parent, const std::string& name, Colour colour) {
    return AddImage(parent, name, colour).PlaceAt(at::centre, {}, keySize).Host();
}

Button& AddKey(Under parent, const std::string& text) {
    auto& face = AddFace(parent, text, keyColour);
    AddWords(face, text);
    return face.Add<Button>();
}

InputField& AddField(Under parent, const std::string& hint) {
    auto& face = AddFace(parent, hint, Colour::Hex(0xe8edf5));
    auto& field = face.Add<InputField>();
    field.label = &AddWords(face, "", Colour::Hex(0x161a22));
    field.placeholder = &AddWords(face, hint, Colour::Hex(0x7c879b));
    field.limit = 4;
    return field;
}

SceneObject& AddMark(Under key) {
    return AddImage(key, "mark", markColour).PlaceAt(at::bottom, {0, 4}, {keySize.x, 8}).Host();
}

Toggle& AddSwitch(Under parent, const std::string& text) {
    auto& face = AddFace(parent, text, keyColour);
    AddWords(face, text);
    auto& toggle = face.Add<Toggle>();
    toggle.mark = &AddMark(face);
    return toggle;
}

}    // namespace game::debugparts
