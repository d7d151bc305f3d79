#pragma once

#include "ui/tutorials/frame/AbstractTutorial.h"

// The tutorials that introduce a feature by its button on the yard's screen. Each is due when its feature has opened.
namespace game {

// A tap on the highlighted button goes on. What the button stands for is opened afterwards, by the tutorial's state.
class FeatureButtonTutorial : public HomeButtonTutorial {
public:
    bool CheckCondition() override { return HomeButtonTutorial::CheckCondition() && IsFeatureOpen(); }
    void Init() override;

    void ShowButton();
    void RemoveLightOfButton();

    Ref<SceneObject> arrowObject;
    Vector2 arrowOffset;    // from the middle of the button
    int sortingOrderButton = 10;

    void OnFrame() override;

protected:
    virtual bool IsFeatureOpen() const = 0;
    virtual Component* ButtonOn(HomeUIController& screen) const = 0;    // or null

private:
    void FindButton() override;

    bool waitsForTap = false;
};

class DecorationAchievementsTutorial : public FeatureButtonTutorial {
    bool IsFeatureOpen() const override;
    Component* ButtonOn(HomeUIController& screen) const override;
};

class WaglyPassTutorial : public FeatureButtonTutorial {
    bool IsFeatureOpen() const override;
    Component* ButtonOn(HomeUIController& screen) const override;
};

class LevelQuestZevirJourneyTutorial : public FeatureButtonTutorial {
    bool IsFeatureOpen() const override;
    Component* ButtonOn(HomeUIController& screen) const override;
};

class MicroquestsTutorial : public FeatureButtonTutorial {
    bool IsFeatureOpen() const override;
    Component* ButtonOn(HomeUIController& screen) const override;
};

class RoadMapTutorial : public FeatureButtonTutorial {
    bool IsFeatureOpen() const override;
    Component* ButtonOn(HomeUIController& screen) const override;
};

// Introduces the tournament to a player who hasn't joined it.
class DududodizuVivoTutorial : public FeatureButtonTutorial {
    bool IsFeatureOpen() const override;
    Component* ButtonOn(HomeUIController& screen) const override;
};

class EndlessModeTutorial : public FeatureButtonTutorial {
    bool IsFeatureOpen() const override;
    Component* ButtonOn(HomeUIController& screen) const override;
};

}    // namespace game
