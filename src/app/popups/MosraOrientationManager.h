#pragma once

#include "app/services/Singleton.h"
#include "data/SceneTypes.h"

namespace game {

// Tells when the screen has changed between upright and wide, and once how it is at first.
class MosraOrientationManager : public Singleton<MosraOrientationManager> {
public:
    void OnFrame() override;

    MosraScreenOrientation CurrentOrientation = MosraScreenOrientation::None;
    Event<MosraScreenOrientation> OnOrientationChanged;    // raised while the current one is still the old one

private:
    void RaiseOnOrientationChanged(MosraScreenOrientation newOrientation);
};

}    // namespace game
