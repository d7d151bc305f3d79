#pragma once

#include "match3/flow/briefing/AbstractWinConditionHUD.h"

#include <vector>

namespace engine {
class Layout;
}

namespace game {

class BriefingController;
struct WinConditionPrefabSet;

// Makes the items of a goal, one for each of its parts: on the level screen, in the briefing and in popups. Whatever it
// showed before goes.
class WinConditionController : public Component {
public:
    void Initialize(AbstractWinCondition* goal);                // shows all parts, spaced by their number
    void WinConditionsRequired(AbstractWinCondition* goal);     // shows all parts
    void RemainingWinConditions(AbstractWinCondition* goal);    // shows the parts that aren't met
    void Clear();
    void ActivateWinCondition();    // the items, and all later ones, listen for tiles that fly to them

    const std::vector<Ref<AbstractWinConditionHUD>>& WinConditionsHUD() const { return winConditionsHUDList; }
    AbstractWinConditionHUD* GetWinConditionHUD(const AbstractWinCondition& goal) const;

    WinConditionPrefabSet* winConditionPrefabSet = nullptr;
    Ref<SceneObject> container;
    Ref<Layout> layout;                            // may be none
    Ref<BriefingController> briefingController;    // only on the level screen

    void OnStart() override;

private:
    void Fill(AbstractWinCondition* goal, bool withCompleted);
    void InitializeSimpleWinCondition(AbstractWinCondition& goal);

    std::vector<Ref<AbstractWinConditionHUD>> winConditionsHUDList;
    bool isActivated = false;
};

// Has the WinConditionController beside it show the goal of each new board, and keeps the numbers up to date.
class WinConditionGameInitializer : public Component {
public:
    void OnCreate() override;
    void OnFrame() override;

private:
    void OnWinConditionsReady();

    Ref<AbstractWinCondition> shown;
};

}    // namespace game
