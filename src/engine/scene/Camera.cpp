#include "Camera.h"

#include "engine/base/Process.h"
#include "engine/scene/Scenes.h"

namespace engine {

void Screen::Resize(Vector2 value) {
    if (value == size || value.x < 1 || value.y < 1) return;
    size = value;
    OnResized.Raise();
}

Vector2 Camera::PixelSize() const { return The<Screen>().Size() * area.size; }

Matrix Camera::WorldToScreen() const {
    auto& self = Host();
    auto pixels = PixelSize();
    auto corner = The<Screen>().Size() * area.position;
    float scale = pixels.y / (2 * size);
    Matrix toPixels{{scale, 0, 0}, {0, scale, 0}, {0, 0, 1}, corner + pixels / 2};
    return toPixels * Matrix::Of(self.Position(), self.WorldRotation(), {1, 1, 1}).Inverse();
}

Vector2 Camera::ViewportPoint(Vector3 world) const {
    auto point = ScreenPoint(world) - The<Screen>().Size() * area.position;
    return {point.x / PixelSize().x, point.y / PixelSize().y};
}

Ray Camera::RayThrough(Vector2 screen) const { return {WorldPoint(screen), Host().WorldRotation() * Vector3{0, 0, 1}}; }

bool Camera::Sees(const SceneObject& object) const { return seenLayers >> object.layer & 1; }

std::vector<Camera*> Camera::InOrder() {
    auto all = The<Scenes>().FindAll<Camera>();
    std::vector<Camera*> overlays, order;
    for (auto* camera : all)
        for (auto& overlay : camera->overlays) overlays.push_back(overlay.Get());
    std::ranges::sort(all, {}, [](auto* camera) { return std::pair(camera->depth, camera->Id()); });
    for (auto* camera : all) {
        if (!camera->IsWorking() || std::ranges::find(overlays, camera) != overlays.end()) continue;
        order.push_back(camera);
        for (auto& overlay : camera->overlays)
            if (overlay && overlay->IsWorking()) order.push_back(overlay.Get());
    }
    return order;
}

Camera* Camera::Main() {
    Camera* first = nullptr;
    for (auto* camera : The<Scenes>().FindAll<Camera>()) {
        if (!camera->IsWorking()) continue;
        if (camera->Host().tag == "MainCamera") return camera;
        if (!first) first = camera;
    }
    return first;
}

}    // namespace engine
