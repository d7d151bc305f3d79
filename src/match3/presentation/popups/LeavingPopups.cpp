#include "LeavingPopups.h"

#include "engine/base/Strings.h"
#include "engine/base/Translations.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "match3/flow/briefing/WinConditionController.h"

namespace game {

// ---- After a move

void GiveUpLevelPopup::ShowLives(bool infinite) {
    infinityLives = infinite;
    for (auto& part : loseLifeComponents) part->Active(!infinite);
    for (auto& part : infiniteLifeComponents) part->Active(infinite);
    loseText->text = Translate(infinite ? "InfiniteLivesKeyId" : "OrYouWillLoseKeyId");
}

void GiveUpLevelPopup::Confirm(Event<>& answer) {
    if (!IsWaiting()) return;
    animator->SetBool("Infinity", infinityLives);
    animator->SetBool("Lose", true);
    CloseThenRaise(answer);
}

void GiveUpLevelPopup::DeactivateHeart() {
    for (auto& part : infiniteLifeComponents) part->Active(false);
}

void QuitLevelPopup::Initialize() {
    BasePopup::Initialize();
    animator->SetBool("Lose", false);
    winConditionController->WinConditionsRequired(GoalInPlay());
}

void RetryLevelPopup::SetPopup(bool infiniteLives, bool isLastLife) {
    Initialize();
    animator->SetBool("Lose", false);
    animator->SetBool("Infinity", false);
    winConditionController->RemainingWinConditions(GoalInPlay());
    ShowLives(infiniteLives);
    if (isLastLife && !infiniteLives) loseText->text = Translate("LastLifeKeyId");
}

// ---- Before the first one

void ExitLevelConfirmationPopup::OnStart() {
    buttonExitGame->AddListener(*this, &ExitLevelConfirmationPopup::ButtonExitGamePressed);
    buttonKeepPlaying->AddListener(*this, &ExitLevelConfirmationPopup::KeepPlaying);
}

void ExitLevelConfirmationPopup::ButtonExitGamePressed() {
    LogInfo("ButtonExitGamePressed");
    CloseThenRaise(OnExit);
}

void ExitLevelConfirmationPopup::KeepPlaying() {
    LogInfo("ButtonKeepPlayingPressed");
    CloseThenRaise(OnKeepPlaying);
}

// ---- In an event

void LoseLifeInEventPopup::Initialize() {
    BasePopup::Initialize();
    continueButton->AddListener(*this, &LoseLifeInEventPopup::ContinueLevel);
    exitButton->AddListener(*this, &LoseLifeInEventPopup::ExitLevel);
}

void LoseLifeInEventPopup::SetPopup(std::string text, int price) {
    infoText->text = std::move(text);
    continueButtonText->text = ToText(price);
}

}    // namespace game
