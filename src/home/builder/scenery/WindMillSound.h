#pragma once

#include "data/Engine.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

#include <string>

namespace game {

// Once its zone is open the windmill creaks, the louder the nearer the camera is.
class WindMillSound : public Component {
public:
    float baseValue = 0.5f, baseDivisor = 20;    // the volume at the mill, and the units over which 1 of it is lost
    float startDelay = 2, soundDuration = 20;
    std::string commonSoundKey = "WindMillSound_";
    int soundsOnBank = 1;
    Vector2 cameraWindMillReference;    // x and z of the camera while it looks at the mill
    Ref<SceneObject> defaultCameraTransform;

    void UnlockWindMillSound();    // only the first call counts
    float GetVolume() const;
    void UpdateIndex();

private:
    Routine Creak();

    int keyIndex = 0;
    bool available = false;
};

}    // namespace game
