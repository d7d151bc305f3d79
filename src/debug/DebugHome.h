#pragma once

#include "data/Engine.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Group;
class InputField;
}    // namespace engine

namespace game {

class FPSCounter;
class HomeFSM;
class HomeHUD;
class HomeUIController;

// The developers' buttons in the yard: they change what the player has and how far the events are. It begins hidden.
class DebugHome : public Component {
public:
    void Init();
    void ShowDebug();    // with the buttons of those events that run just now; nothing before the yard is there
    void HideDebug() { Host().Active(false); }
    void SetHomeUIController(HomeUIController& controller);
    void SetStatusLevelQuestDebugButtons(bool shown);
    void SetStatusWaglyPassDebugButtons(bool shown);

    // ---- What the player has
    void AddLive();
    void ReduceLive();
    void AddCoins();
    void AddPremiumCoins();
    void AddHappiness();
    void RemoveHappiness();

    // ---- Levels. Anything but the number of a level is ignored.
    void LoadLevel();
    void UnlockLevel();

    // ---- Events
    void IncreaseMicroquestLevel();
    void IncreaseLevelQuest();
    void ResetLevelQuest();
    void IncreaseLevelWaglyPass();
    void ResetLevelWaglyPass();

    // ---- A clear view of the yard
    void RemoveCameraCollider();
    void HideUI();    // or shows it again, and the debug buttons with it
    void HideDebugButtonPressed() { HideDebugButtons(false); }

    int happinessLevelIncrement = 1000, coinsIncrement = 100, premiumCoinsIncrement = 100;
    Ref<InputField> levelInput, unlockLevelInput;
    Ref<HomeHUD> homeHUD;
    Ref<SceneObject> microquestButton, waglyPassButton, resetWaglyPass, increaseLevelQuestButton, resetLevelQuestButton;
    Ref<Group> homeUIOpacity, debugButtonsOpacity;
    std::vector<Ref<SceneObject>> buttonsToHide;
    Ref<FPSCounter> fpsCounter;

    void OnCreate() override { HideDebug(); }

private:
    void ShowEventButtons();
    void HideDebugButtons(bool followsUI);

    Ref<HomeFSM> homeFSM;
    Ref<HomeUIController> homeUIController;
    bool uiIsShown = true, debugUiIsShown = true;
};

// Gets a developer through the home tutorial that is running.
class DebugTutorial : public Component {
public:
    void CompleteTutorial();
    void DisableTutorials();
    void TestTutorial();    // goes through its steps, without waiting for what they ask

private:
    Routine FastForward();

    RoutineHandle forwarding;
};

}    // namespace game
