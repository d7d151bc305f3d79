#pragma once

#include "engine/drawing/Text.h"
#include "engine/drawing/Visual.h"

#include <functional>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace engine {

class DebugGui;

// A component with controls for developers. It names them anew in every frame and learns at once what was done to them:
//
//     if (gui.Button("Win")) Win();
//     showsIds = gui.Toggle("Show IDs", showsIds);
class DebugPanel {
public:
    virtual ~DebugPanel() = default;
    virtual void OnGui(DebugGui& gui) = 0;
};

// Asks the working panels at and below its object for their controls, late in each frame, and draws them on the screen.
// It keeps its touches from the game, and answers also while the interface is switched off or time stands still.
//
// Its rectangles are in pixels from the upper left corner of the screen. Later controls lie above earlier ones.
class DebugGui final : public Visual {
public:
    struct Control {
        enum class Kind { Label, Box, Column, Button, Toggle, Slider };
        Kind kind = Kind::Label;
        std::string text;
        Rect area;
        Rect shown;                    // what its column leaves of it
        std::optional<Colour> tint;    // of its face
        const Sprite* picture = nullptr;
        float value = 0;    // of a toggle or a slider, from 0 to 1
        TextStyle style;
    };

    // ---- Controls below each other, as wide as their column. It is as high as its rows; beyond its area it scrolls.
    void Column(Rect area, float& scroll, const std::function<void()>& rows);
    void Label(std::string text);
    void Box(std::string text, std::optional<Colour> tint = {});
    bool Button(std::string text, std::optional<Colour> tint = {}, const Sprite* picture = nullptr);
    bool Toggle(std::string text, bool isOn);
    float Slider(std::string name, float value, float least, float most);    // the name isn't shown
    int Grid(int selected, std::span<const std::string> choices, int columns, Colour selection);

    // ---- Controls at any place. Only the button takes touches.
    void LabelAt(Rect area, std::string text, const TextStyle& style);
    void BoxAt(Rect area, std::string text, const TextStyle& style, std::optional<Colour> tint = {});
    bool ButtonAt(Rect area, std::string text, const TextStyle& style, std::optional<Colour> tint = {});
    void PictureAt(Rect area, const Sprite* picture);

    static TextStyle Lettering(float size, Vector2 align = {0.5f, 0.5f});
    static Vector2 Flipped(Vector2 point);    // turns y from the screen's bottom into y from its top, and back

    const std::vector<Control>& Controls() const { return controls; }    // of the last frame

    float rowHeight = 36, rowSpacing = 7;    // of the rows that follow

    void Draw(Painter& painter) const override;
    bool OnScreen() const override { return true; }
    void OnEnable() override;
    void OnLateFrame() override;

private:
    using Kind = Control::Kind;
    struct Finger {
        int id;
        Control control;    // that it was put on, as it was then
        Vector2 position;
    };

    void TakeTouches();
    const Control* ControlAt(Vector2 point) const;
    Control& Add(Kind kind, Rect area, std::string text, const TextStyle& style, std::optional<Colour> tint = {});
    Control& AddRow(Kind kind, float height, std::string text, float alignX, std::optional<Colour> tint = {});
    bool TakeTap(const Control& control);
    float FontSize() const { return rowHeight / 2; }
    float HeightOf(const std::string& text) const;
    void Draw(Painter& painter, const Control& control, Text& text) const;

    std::vector<Control> controls;
    mutable std::vector<Text> texts;    // one for each control, so that an unchanged text isn't set anew

    Vector2 cursor;
    float rowWidth = 0;
    std::optional<Rect> column;

    std::optional<Finger> finger;
    std::optional<Control> tapped;    // this and the rest hold for one frame
    Vector2 scrolledAt;
    float scrolledBy = 0;
    bool isFingerLifted = false;
};

}    // namespace engine
