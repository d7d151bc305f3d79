#pragma once

#include "engine/base/Math.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/Surface.h"

namespace engine {

struct Vertex {
    Vector2 position;
    Colour colour;
    Vector2 part;    // of the sprite: {0, 0} is its lower left corner
};

// What draws itself gets a painter. Coordinates are those of the space whose place in the world is given; the painter
// knows the way from the world to the pixels of the screen or picture that is being drawn.
class Painter {
public:
    virtual ~Painter() = default;

    // The sprite, or the given part of it, stretched over the area. If it has a border, that is one unit wide for each
    // of the sprite's own pixels.
    virtual void Draw(const Sprite& sprite, const Matrix& place, Rect area, Colour colour = {},
                      Rect part = {{0, 0}, {1, 1}}) = 0;
    // Every three indices name a triangle's corners; without a sprite it has its vertices' colours.
    virtual void Draw(std::span<const Vertex> vertices, std::span<const int> indices, const Matrix& place,
                      const Sprite* sprite = nullptr) = 0;
    // Fills the area with one colour.
    void Fill(const Matrix& place, Rect area, Colour colour) {
        std::array corners{Vertex{area.At({0, 0}), colour}, Vertex{area.At({0, 1}), colour},
                           Vertex{area.At({1, 1}), colour}, Vertex{area.At({1, 0}), colour}};
        Draw(corners, twoTriangles, place);
    }

    // Until it is taken back, nothing outside the area is drawn. Areas stand upright on the screen.
    virtual void PushClip(const Matrix& place, Rect area) = 0;
    virtual void PopClip() = 0;

    // How many pixels long one unit is in the space at this place.
    virtual float Scale(const Matrix& place) const = 0;
    // False if nothing of the area can be seen.
    virtual bool Shows(const Matrix& /*place*/, Rect /*area*/) const { return true; }

    float opacity = 1;    // of all that is drawn from now on
    Rotation view;        // the viewer's axes in the world: what keeps this turn lies flat on the picture

    // For single pictures: everything is rendered anew at exactly its size. In frames, what is growing or shrinking may
    // be drawn from a rendering of a similar size.
    bool exact = false;
};

}    // namespace engine
