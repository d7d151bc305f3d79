#pragma once

#include "data/SceneTypes.h"
#include "match3/presentation/camera/MosraGameCameraConfig.h"

namespace game {

class MosraBackgroundCamera;

// Gives the CameraSize beside it, and the level's camera controller, the configuration for the way the screen is held.
class MosraGameCameraOrientationListener : public Component {
public:
    Ref<MosraBackgroundCamera> BGCamera;    // may be none
    MosraGameCameraConfig LandscapeConfig, PortraitConfig;
    bool EnableAutorotation = true;
    MosraScreenOrientation ForcedOrientation = MosraScreenOrientation::Landscape;    // without autorotation

    void OnCreate() override;
    void OnStart() override;

protected:
    virtual void HandLeOnOrientationChanged(MosraScreenOrientation orientation);

private:
    MosraScreenOrientation PresentOrientation() const;
    void Configure(MosraScreenOrientation orientation);
};

}    // namespace game
