#pragma once

#include "data/Engine.h"
#include "engine/base/DataAssets.h"
#include "engine/scene/Camera.h"

namespace game {

// Between which sizes of the camera's picture the effect grows, and from which value to which.
struct ObjectCameraDistanceConfig : DataAsset {
    float DistanceStart = 4.5f;
    float DistanceMaxValue = 3.5f;
    float startActiveAlphaValue = 3;
    float endActiveAlphaValue = 3.75f;
    float inactiveAlphaValue = 0;    // while the camera shows more than DistanceStart
    static Members Fields(auto list) {
        using O = ObjectCameraDistanceConfig;
        return Named<&O::DistanceStart, &O::DistanceMaxValue, &O::startActiveAlphaValue, &O::endActiveAlphaValue,
                     &O::inactiveAlphaValue>(list);
    }
};

// Strengthens an effect of its object's material while the camera zooms in.
class ObjectCameraDistanceFace : public Component {
public:
    static constexpr std::string_view effect = "_ortographicSize";    // materials without it are left alone

    std::string cameraTag = "GameCamera";
    const ObjectCameraDistanceConfig* objectCameraDistanceConfig = nullptr;

    void OnCreate() override;
    void OnFrame() override;

private:
    Ref<Camera> gameCamera;
};

}    // namespace game
