#include "ObjectCameraDistanceFace.h"

#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Scenes.h"

namespace game {

static float ValueAt(float cameraSize, const ObjectCameraDistanceConfig& config) {
    if (cameraSize >= config.DistanceStart) return config.inactiveAlphaValue;
    float way = config.DistanceMaxValue - config.DistanceStart;
    float part = way == 0 ? 0 : std::clamp((cameraSize - config.DistanceStart) / way, 0.0f, 1.0f);
    return Mix(config.startActiveAlphaValue, config.endActiveAlphaValue, part);
}

static Material& MaterialOf(const SceneObject& object) {
    if (auto* mesh = object.Find<MeshRenderer>()) return mesh->material;
    return object.Need<SpriteRenderer>().material;
}

void ObjectCameraDistanceFace::OnCreate() {
    if (auto* tagged = The<Scenes>().FindTagged(cameraTag)) gameCamera = tagged->Find<Camera>();
}

void ObjectCameraDistanceFace::OnFrame() {
    auto& config = *objectCameraDistanceConfig;
    auto& material = MaterialOf(Host());
    if (material.Has(effect))
        material.Float(effect, gameCamera ? ValueAt(gameCamera->size, config) : config.inactiveAlphaValue);
}

}    // namespace game
