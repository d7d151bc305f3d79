#pragma once

#include "engine/drawing/Sprite.h"
#include "engine/ui/Canvas.h"

namespace engine {

// A picture on its canvas, or a plain rectangle when it has none. The edges of a picture that names them keep their
// size when it is stretched.
class Image final : public Graphic {
public:
    enum class FillMethod { Horizontal, Vertical, Radial };    // from the left, from below, clockwise from the top

    void Draw(Painter& painter, const Area& area) const override;
    Vector2 NaturalSize(float width) const override;

    const Sprite* sprite = nullptr;
    float fillAmount = 1;    // how much of it is shown
    FillMethod fillMethod = FillMethod::Horizontal;
    bool fillsBackwards = false;
    bool keepsProportions = false;    // and is then as large as fits into its area

    // For builders: AddImage(bar, "fill", "bars/green").FillBy(Image::FillMethod::Horizontal, 0.5f);
    Image& FillBy(FillMethod method, float amount);
    Image& KeepProportions();

private:
    Rect ShownPart() const;
    void DrawRadial(Painter& painter, const Matrix& place, Rect rect) const;
};

// The image is as large as its picture, until it is placed with another size.
Image& AddImage(Under parent, std::string name, std::string_view art);
Image& AddImage(Under parent, std::string name, Colour colour);    // a plain rectangle

}    // namespace engine
