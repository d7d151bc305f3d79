#pragma once

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

#include <array>

namespace engine {

// Points of an area, for anchors, pivots and alignments.
namespace at {
constexpr Vector2 topLeft{0, 1}, top{0.5f, 1}, topRight{1, 1};
constexpr Vector2 left{0, 0.5f}, centre{0.5f, 0.5f}, right{1, 0.5f};
constexpr Vector2 bottomLeft{0, 0}, bottom{0.5f, 0}, bottomRight{1, 0};
}    // namespace at

// The rectangle of an interface element. Its edges are tied to those of the area above by anchors, given as parts of
// that area: {0, 0} is its lower left corner, {1, 1} its upper right one. The object's own position is that of the
// pivot, and may be moved like any other object's.
class Area final : public Component {
public:
    // Between the anchors the element grows with the area above; `extra` is what it is larger than that.
    Vector2 anchorMin = at::centre, anchorMax = at::centre;
    Vector2 pivot = at::centre;
    Vector2 extra{100, 100};

    // The size follows what the element holds: its layout, or else its picture or text.
    bool fitsWidth = false, fitsHeight = false;

    Area() = default;
    Area(const Area& other);
    void OnCreate() override { Update(); }

    // Where the pivot lies, measured from its place between the anchors.
    Vector2 AnchoredPosition() const { return Vector2(Host().LocalPosition()) - Anchor(); }
    void AnchoredPosition(Vector2 value);

    Vector2 Size() const;
    void Size(Vector2 value);
    Rect LocalRect() const;                         // in the object's own space, around the pivot
    std::array<Vector3, 4> WorldCorners() const;    // lower left, upper left, upper right, lower right
    Area* Above() const;                            // the parent object's

    // Keeps the anchored position when the area above has changed its size. Tells whether that moved the object.
    bool Update();

    // For builders: an element at a point of the area above, its pivot this far from there, and one that fills that
    // area up to its margins.
    Area& PlaceAt(Vector2 anchor, Vector2 position, Vector2 size);
    Area& PlaceAt(Vector2 anchor, Vector2 position = {}) { return PlaceAt(anchor, position, Size()); }
    Area& Fill(float left = 0, float bottom = 0, float right = 0, float top = 0);
    Area& FitContent(bool width = true, bool height = true);

private:
    Vector2 AnchorPoint() const;    // in the parent object's space
    Vector2 Anchor() const;         // the anchor point that the object is placed by at present

    // As the last update left them: the anchor point, the object's position and its parent.
    Vector2 anchor;
    Vector2 placed;
    std::uint64_t parent = 0;
};

// A component of an interface element. It can be placed in the same words as its area, and remains what it is:
//     Image& icon = AddImage(panel, "icon", "icons/bone").PlaceAt(at::left, {60, 0});
class ElementPart : public Component {
public:
    Area& OwnArea() const { return Host().Need<Area>(); }

    template<class Self> Self& PlaceAt(this Self& self, Vector2 anchor, Vector2 position, Vector2 size) {
        self.OwnArea().PlaceAt(anchor, position, size);
        return self;
    }
    template<class Self> Self& PlaceAt(this Self& self, Vector2 anchor, Vector2 position = {}) {
        self.OwnArea().PlaceAt(anchor, position);
        return self;
    }
    template<class Self>
    Self& Fill(this Self& self, float left = 0, float bottom = 0, float right = 0, float top = 0) {
        self.OwnArea().Fill(left, bottom, right, top);
        return self;
    }
    template<class Self> Self& FitContent(this Self& self, bool width = true, bool height = true) {
        self.OwnArea().FitContent(width, height);
        return self;
    }
};

// What a new element is put below: an object, or that of any component.
struct Under {
    Under(SceneObject& object) : object(object) {}
    Under(const Component& component) : object(component.Host()) {}
    SceneObject& object;
};

// A new element below another, ready to be given its components.
Area& AddElement(Under parent, std::string name);

}    // namespace engine
