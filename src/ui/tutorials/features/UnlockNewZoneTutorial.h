#pragma once

#include "ui/tutorials/frame/AbstractTutorial.h"

namespace engine {
class Label;
}

namespace game {

// Presents the first zone that the dogs' happiness has opened.
class UnlockNewZoneTutorial : public AbstractTutorial {
public:
    static constexpr int happinessLevel = 2;

    bool CheckCondition() override;
    void Init() override;

    Ref<Label> tutorialTextToProcess;    // with the places {areaname} and {areadescription}
    Ref<TutorialStep> firstTutorialStep;

private:
    void ReplaceText();
};

}    // namespace game
