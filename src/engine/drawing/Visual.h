#pragma once

#include "engine/drawing/Painter.h"
#include "engine/scene/Camera.h"

#include <string_view>

namespace engine {

// One of the named layers that are drawn one after the other.
class SortingLayer {
public:
    SortingLayer() = default;
    SortingLayer(std::string_view name);    // an unknown one becomes the last so far
    SortingLayer(const char* name) : SortingLayer(std::string_view(name)) {}

    int Index() const { return index; }
    auto operator<=>(const SortingLayer&) const = default;

    // Once, before anything is drawn: the order of all layers, the lowest first.
    static void SetOrder(std::initializer_list<std::string_view> names);

private:
    int index = 0;    // "Default"
};

// A component that can be seen. Within a camera those with the higher layer, then the higher order, then the smaller
// distance are drawn later; where all are equal, the scene's order holds.
//
// A camera that draws with depth paints those that come before order 0 of "Default" on the ground, where its meshes
// hide them, and all others above its meshes.
class Visual : public Component {
public:
    virtual void Draw(Painter& painter) const = 0;

    // A visual on the screen is drawn after all cameras, and its world units are the screen's pixels.
    virtual bool OnScreen() const { return false; }
    virtual bool IsSeenBy(const Camera& camera) const { return !OnScreen() && camera.Sees(Host()); }
    bool IsPaintedOnGround() const { return std::pair(sortingLayer.Index(), sortingOrder) < std::pair(0, 0); }

    SortingLayer sortingLayer;
    int sortingOrder = 0;
};

}    // namespace engine
