#pragma once

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

#include <cstdint>
#include <vector>

namespace engine {

// The area that the game is drawn on: The<Screen>(). Points on it are in pixels from the lower left corner.
class Screen {
public:
    Vector2 Size() const { return size; }
    float Aspect() const { return size.x / size.y; }
    void Resize(Vector2 value);

    Event<> OnResized;

private:
    Vector2 size{1280, 720};
};

struct Ray {
    Vector3 origin, direction;
};

// Sees the world without perspective, from its object's place along its z axis.
class Camera : public Component {
public:
    float size = 5;     // half the height of what it sees, in units
    float depth = 0;    // cameras with a higher one draw later
    std::uint32_t seenLayers = ~0u;
    bool clears = false;
    Colour background = Colour::Hex(0x000000);
    Rect area{{0, 0}, {1, 1}};            // the part of the screen that it fills
    std::vector<Ref<Camera>> overlays;    // draw right after it, in this order, and only then

    // Meshes hide each other point by point instead of body by body, and cast shadows on the ground. Such a camera may
    // move and zoom freely, but should seldom turn.
    bool drawsWithDepth = false;

    float Aspect() const { return PixelSize().x / PixelSize().y; }
    Vector2 PixelSize() const;

    // Leads from the world to the screen: x and y in pixels, z the distance from the camera in units.
    Matrix WorldToScreen() const;

    Vector2 ScreenPoint(Vector3 world) const { return Vector2(WorldToScreen().Point(world)); }
    Vector2 ViewportPoint(Vector3 world) const;    // {0, 0} lower left, {1, 1} upper right
    Vector3 WorldPoint(Vector2 screen, float distance = 0) const {
        return WorldToScreen().Inverse().Point({screen.x, screen.y, distance});
    }
    Ray RayThrough(Vector2 screen) const;

    bool Sees(const SceneObject& object) const;

    static std::vector<Camera*> InOrder();    // the working ones as they draw
    static Camera* Main();                    // the working one tagged "MainCamera", or else the first
};

}    // namespace engine
