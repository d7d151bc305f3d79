#pragma once

#include "data/Engine.h"
#include "data/SceneTypes.h"
#include "engine/scene/SceneObject.h"

#include <functional>
#include <string>
#include <vector>

namespace engine {
class Label;
}

namespace game {

// One moment of a home tutorial: what is said in it, and what the tutorial does then. It is inactive until it is shown,
// and once hidden never shows again.
class TutorialStep : public Component {
public:
    using Call = std::function<void()>;

    void Show(Call onShown);
    void Hide(Call onHidden, bool disableButtons);    // a step that isn't in sight is gone within the call
    void OutAnimationEnds();                          // called by the step's animation
    void DisableButtons() { AllowButtons(false); }
    void EnableButtons() { AllowButtons(true); }

    // The calls of a template refer to its tutorial by Ref, so that each copy calls its own tutorial.
    std::vector<Call> action;    // when it becomes the current step
    std::vector<Call> actionOnShown, actionOnHide;

    double showDelay = 0;    // in seconds, for which its buttons can't be used
    double waitDelayBeforeShow = 0.1;
    bool showTutorialInmediatly = true;    // or else when the tutorial calls CheckCurrentStep
    bool showBlackStripes = false;
    bool showsOverlay = true;    // all but what is highlighted lies in the dark
    bool isFirstStep = false, lastSeriesStep = false;
    VirtualCameraType cameraType = VirtualCameraType::None;
    Ref<SceneObject> panel;
    Ref<Label> tutorialText;    // holds the key of its translation until the step is first activated

    std::string analyticsDescriptiveName;
    bool hasToSendFtue = true, sendFTUEAtBegin = false, sendFTUEAtEnd = false;

    void OnCreate() override;

private:
    Routine ShowRoutine(Call onShown);
    void AllowButtons(bool allowed);

    RoutineHandle showing;
    Call onCompleteDelegate;
    bool isHiddenByCode = false;
};

}    // namespace game
