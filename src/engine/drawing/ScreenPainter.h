#pragma once

#include "engine/drawing/Painter.h"
#include "engine/drawing/Surface.h"

#include <vector>

namespace engine {

// Turns what is drawn in the world into shapes on a surface.
class ScreenPainter : public Painter {
public:
    // The matrix leads from the world to pixels, counted from the lower left corner of a surface of that height.
    // Nothing is drawn outside the area.
    ScreenPainter(Surface& surface, const Matrix& worldToPixels, float height, Box area);

    void Draw(const Sprite& sprite, const Matrix& place, Rect area, Colour colour, Rect part) override;
    void Draw(std::span<const Vertex> vertices, std::span<const int> indices, const Matrix& place,
              const Sprite* sprite) override;
    void PushClip(const Matrix& place, Rect area) override;
    void PopClip() override;
    float Scale(const Matrix& place) const override;
    bool Shows(const Matrix& place, Rect area) const override;

    // Takes back the opacity and the clips that a visual has left behind, before the next one draws.
    void Reset();

private:
    // A parallelogram on the surface, from the corner where the picture's upper left corner comes to lie.
    struct Frame {
        Vector2 corner, right, down;
        Box Bounds() const;
    };
    Frame FrameOf(const Matrix& place, Rect area) const;
    void DrawPiece(const Pixels& pixels, Vector2 start, Vector2 end, Frame frame, Colour tint);

    Surface& surface;
    Matrix toPixels;    // y counts downwards
    std::vector<Box> clips;
    std::vector<Corner> corners;    // kept only so that its memory is used again
};

}    // namespace engine
