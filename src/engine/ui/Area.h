#pragma once

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

#include <array>

namespace engine {

// The rectangle of an interface element. Its edges are tied to those of the area above by anchors, given as parts of
// that area: {0, 0} is its lower left corner, {1, 1} its upper right one. The object's own position is that of the
// pivot, and may be moved like any other object's.
class Area : public Component {
public:
    // Between the anchors the element grows with the area above; `extra` is what it is larger than that.
    Vector2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f};
    Vector2 pivot{0.5f, 0.5f};
    Vector2 extra{100, 100};

    // Where the pivot lies, measured from its place between the anchors.
    Vector2 AnchoredPosition() const;
    void AnchoredPosition(Vector2 value);

    Vector2 Size() const;
    void Size(Vector2 value);
    Rect LocalRect() const;                         // in the object's own space, around the pivot
    std::array<Vector3, 4> WorldCorners() const;    // lower left, upper left, upper right, lower right
    Area* Above() const;                            // the parent object's

    // Keeps the anchored position when the area above has changed its size.
    void Update();

    // For builders: an element of a fixed size at a point of the area above, and one that fills it up to its margins.
    Area& PlaceAt(Vector2 anchor, Vector2 position, Vector2 size);
    Area& Fill(float left = 0, float bottom = 0, float right = 0, float top = 0);

private:
    Vector2 AnchorPoint() const;    // in the parent object's space

    mutable Vector2 anchored;
    mutable Vector2 placed;    // where the last update put the object: it has moved by itself when it isn't there
};

// A new element below another, ready to be given its components.
Area& AddElement(SceneObject& parent, std::string name);

}    // namespace engine
