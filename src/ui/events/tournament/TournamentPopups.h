#pragma once

#include "app/popups/BasePopup.h"
#include "data/Leaderboard.h"

namespace engine {
class Button;
class Label;
}    // namespace engine

namespace game {

class GenericBoardUserViewData;
class LocalizedLabel;
class ProductReceivedViewManager;
class TournamentClock;

// The rules of the tournament.
class HowToPlayOnlineModePopup : public BasePopup {
public:
    void OnBackKey() override { Cancel(); }
};

// Invites the player. Its opener closes it.
class OnlineModeJoinTournamentPopup : public BasePopup {
public:
    void ShowPrize(const std::vector<ProductReceived>& prize);
    void JoinTournament() { OnPlayerPressJoinButton.Raise(); }
    void OnBackKey() override { Cancel(); }

    Event<> OnPlayerPressJoinButton;

    Ref<ProductReceivedViewManager> prizeViews;
};

// Greets who has joined with an hour of unlimited lives.
class DududodizuVivoStartedPopup : public BasePopup {
public:
    void Initialize() override;
    SceneObject* GetHeartPosition() const { return heartPosition.Get(); }

    Ref<SceneObject> heartPosition;
    Ref<Label> hourText;
};

// The ranking. Its opener leads it from the countdown through the wait for the result to the final rows.
class OnlineModeLeaderBoardPopup : public BasePopup {
public:
    void Initialize() override;
    void ShowPrize(const std::vector<ProductReceived>& prize);
    void ShowUsers(const std::vector<UserScoreData>& users, const std::string& currentUser);
    void ClearPreviousUsers();

    // ---- While the tournament runs
    void StartTimer();
    void ShowInstructions();
    void InstructionsClosed() { instructionsShowed = false; }

    // ---- At the end of the tournament
    void HideTimer();
    void SetExitStatus(bool status);
    void StatusFetchingFinalResultsMessages(bool status);
    void ShowClaimButton();

    Event<> OnTimerEnded;    // not while it closes
    Event<> OnClaimButtonPressed, OnShowInstructions;

    Ref<SceneObject> list, countdownButton, fetchingText;
    Ref<SceneObject> endedSign;      // in place of the countdown
    Ref<SceneObject> celebration;    // for the winner
    Ref<GenericBoardUserViewData> rowTemplate;
    Ref<Button> exitButton, infoButton, overlayButton, claimButton;
    Ref<TournamentClock> timer;
    Ref<LocalizedLabel> belowText;
    Ref<ProductReceivedViewManager> prizeViews;

    void OnBackKey() override;

private:
    void ClaimButtonPressed();

    bool instructionsShowed = false, canExit = true;
    Connection timeEnd;
};

}    // namespace game
