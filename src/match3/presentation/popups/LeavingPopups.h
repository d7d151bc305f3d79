#pragma once

#include "match3/presentation/popups/LevelPopup.h"

#include <vector>

namespace engine {
class Button;
class Label;
}    // namespace engine

// The questions before a level is given up.
namespace game {

class WinConditionController;

// Warns that giving up costs a life, unless lives are unlimited. On its way out the heart breaks.
class GiveUpLevelPopup : public LevelPopup {
public:
    void DeactivateHeart();

    Ref<WinConditionController> winConditionController;
    Ref<Label> loseText;
    std::vector<Ref<SceneObject>> loseLifeComponents, infiniteLifeComponents;

    void OnBackKey() override { Cancel(); }

protected:
    void ShowLives(bool infinite);
    void Confirm(Event<>& answer);

private:
    bool infinityLives = false;
};

class QuitLevelPopup : public GiveUpLevelPopup {
public:
    void Initialize() override;
    void SetPopup(bool infiniteLives) { ShowLives(infiniteLives); }
    void QuitLevel() { Confirm(OnQuitLevel); }

    Event<> OnQuitLevel;    // after OnPopupClosed
};

class RetryLevelPopup : public GiveUpLevelPopup {
public:
    void SetPopup(bool infiniteLives, bool isLastLife = false);    // after which there is none for the new try
    void RetryLevel() { Confirm(OnRetryLevel); }

    Event<> OnRetryLevel;    // after OnPopupClosed
};

// Before the first move, when leaving costs nothing.
class ExitLevelConfirmationPopup : public LevelPopup {
public:
    void ButtonExitGamePressed();
    void KeepPlaying();

    Event<> OnExit, OnKeepPlaying;

    Ref<Button> buttonExitGame, buttonKeepPlaying;

    void OnStart() override;
    void OnBackKey() override { KeepPlaying(); }
};

// Offers to go on with the level of an event for gems.
class LoseLifeInEventPopup : public LevelPopup {
public:
    void Initialize() override;
    void SetPopup(std::string text, int price);
    void ContinueLevel() { CloseAndRaise(OnContinueLevel); }
    void ExitLevel() { CloseAndRaise(OnQuitLevel); }

    Event<> OnContinueLevel, OnQuitLevel;

    Ref<Label> popupLabel, infoText, continueButtonText;
    Ref<Button> continueButton, exitButton;

    void OnBackKey() override { ExitLevel(); }
};

}    // namespace game
