#include "Area.h"

namespace engine {

// The original may have been moved since its last update, so the copy notes where that stands now.
Area::Area(const Area& other)
    : Component(other),
      anchorMin(other.anchorMin),
      anchorMax(other.anchorMax),
      pivot(other.pivot),
      extra(other.extra),
      fitsWidth(other.fitsWidth),
      fitsHeight(other.fitsHeight),
      anchor(other.anchor),
      placed(Vector2(other.Host().LocalPosition())) {}

Area* Area::Above() const {
    auto* object = Host().Parent();
    return object ? object->Find<Area>() : nullptr;
}

Vector2 Area::AnchorPoint() const {
    auto* above = Above();
    return above ? above->LocalRect().At(anchorMin + (anchorMax - anchorMin) * pivot) : Vector2();
}

void Area::AnchoredPosition(Vector2 value) {
    Update();
    placed = anchor + value;
    Host().LocalPosition({placed.x, placed.y, Host().LocalPosition().z});
}

Vector2 Area::Size() const {
    if (anchorMin == anchorMax) return extra;
    auto* above = Above();
    return above ? extra + above->Size() * (anchorMax - anchorMin) : extra;
}

void Area::Size(Vector2 value) { extra = value - (Size() - extra); }

Rect Area::LocalRect() const {
    auto size = Size();
    return {-(size * pivot), size};
}

std::array<Vector3, 4> Area::WorldCorners() const {
    auto place = Host().ToWorld();
    auto rect = LocalRect();
    return {place.Point(rect.At(at::bottomLeft)), place.Point(rect.At(at::topLeft)), place.Point(rect.At(at::topRight)),
            place.Point(rect.At(at::bottomRight))};
}

static std::uint64_t IdOf(const SceneObject* object) { return object ? object->Id() : 0; }

// An object that was moved to another parent, and got a new position by that, keeps that position.
Vector2 Area::Anchor() const {
    bool broughtHere = parent != IdOf(Host().Parent()) && !(Vector2(Host().LocalPosition()) == placed);
    return broughtHere ? AnchorPoint() : anchor;
}

bool Area::Update() {
    auto way = AnchorPoint() - Anchor();
    bool moves = way.x != 0 || way.y != 0;
    if (moves) Host().LocalPosition(Host().LocalPosition() + way);
    anchor = AnchorPoint();
    placed = Vector2(Host().LocalPosition());
    parent = IdOf(Host().Parent());
    return moves;
}

Area& Area::PlaceAt(Vector2 point, Vector2 position, Vector2 size) {
    anchorMin = anchorMax = point;
    extra = size;
    AnchoredPosition(position);
    return *this;
}

Area& Area::Fill(float left, float bottom, float right, float top) {
    anchorMin = at::bottomLeft;
    anchorMax = at::topRight;
    extra = {-left - right, -bottom - top};
    AnchoredPosition(Vector2(left, bottom) + extra * pivot);
    return *this;
}

Area& Area::FitContent(bool width, bool height) {
    fitsWidth = width;
    fitsHeight = height;
    return *this;
}

Area& AddElement(Under parent, std::string name) { return parent.object.AddChild(std::move(name)).Add<Area>(); }

}    // namespace engine
