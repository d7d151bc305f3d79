#pragma once

#include "app/tutorials/TutorialStep.h"
#include "data/HomeTutorials.h"
#include "engine/base/Event.h"

namespace game {

// A tutorial outside the levels, as its manager knows it.
class HomeTutorial : public Component {
public:
    // InitServices and CheckCondition are also called on the template.
    virtual void InitServices() = 0;
    virtual bool CheckCondition() = 0;
    virtual void Init() = 0;
    virtual void Resume() {}
    virtual void GoToNextStep() = 0;    // does nothing while the previous step is still vanishing

    int CurrentStepIndex() const { return currentStepIndex; }    // from 1
    TutorialStep* CurrentStep() const { return currentStep.Get(); }

    Event<> OnTutorialFinished;

    HomeTutorialName tutorialName = HomeTutorialName::None;
    Ref<game::BuilderInputController> BuilderInputController;    // set by the manager after Init

protected:
    Ref<TutorialStep> currentStep;
    int currentStepIndex = 0;
};

// A tutorial that is about one button of the yard's screen, and is only due while that is there.
class IButtonTutorial {
public:
    virtual ~IButtonTutorial() = default;
    virtual void ExplicitFindButton() = 0;
    virtual bool HasFoundButton() const = 0;
    virtual SceneObject* GetButton() const = 0;
};

}    // namespace game
