#pragma once

#include "data/Engine.h"
#include "engine/base/DataAssets.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

#include <functional>

namespace game {

class LoadingCover;

enum class LoadingType { entering, exiting, exitAndEnter };

// How the overlay moves. The material's "_Effect" goes from the least to the most while the screen is being covered.
struct BH_LoadingFXParams : DataAsset {
    float MAX_SHADER_EFFECT = 1;
    float MIN_SHADER_EFFECT = 0;
    float toLoadTime = 1;    // in seconds
    Ease toLoadEase = Ease::Linear;
    float fromLoadTime = 1;
    Ease fromLoadEase = Ease::Linear;
    static Members Fields(auto list) {
        using P = BH_LoadingFXParams;
        return Named<&P::MAX_SHADER_EFFECT, &P::MIN_SHADER_EFFECT, &P::toLoadTime, &P::toLoadEase, &P::fromLoadTime,
                     &P::fromLoadEase>(list);
    }
};

// Covers the screen while one scene takes the place of another. Whoever leaves a scene closes it, and the next scene
// opens it when it is ready:
//
//     LoadingFXController::Instance()->ShowLoading(LoadingType::exiting, [] { GoToLevel(); });
class LoadingFXController : public Component {
public:
    static LoadingFXController* Instance();    // made at its first use; outlasts all scenes
    static bool IsShown() { return instance && instance->overlay->IsActive(); }
    static bool IsSceneLeft() { return instance && instance->loadingType == LoadingType::exiting; }

    // A new animation takes the place of a running one, whose callback is then never called.
    void ShowLoading(LoadingType type, std::function<void()> callback = {});
    void HideLoading() { ShowLoading(LoadingType::entering); }

    LoadingType loadingType = LoadingType::entering;    // of the last animation: exiting has left the screen covered

    BH_LoadingFXParams* loadingFXParams = nullptr;
    Ref<SceneObject> overlay;    // the cover with all that is on it
    Ref<SceneObject> canvas;     // what is shown while the screen is covered
    Ref<LoadingCover> cover;

private:
    Routine Animate(LoadingType type, std::function<void()> callback);
    void MoveCover(float from, float to, float seconds, Ease ease);

    RoutineHandle animation;
    Tween movement;
    static inline Ref<LoadingFXController> instance;
};

}    // namespace game
