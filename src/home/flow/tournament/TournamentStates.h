#pragma once

#include "app/popups/PopUpManager.h"
#include "home/flow/states/TrailStates.h"

// The online tournament: an hour in which the player and four rivals clear tiles with rainbows.
//
//     join button -> join -> load -> start popup -> leaderboard <-> countdown button
//                                                        \-> result, prize -> join button
namespace game {

class HowToPlayOnlineModePopup;
class OnlineModeLeaderBoardPopup;
struct UserScoreData;

// What its states share.
class BaseTournamentState : public BaseHomeState {
protected:
    // Each of these popups ends all other listening.
    void ShowErrorPopup(std::function<void()> afterwards);
    void ShowNoConnectionPopup(std::function<void()> afterwards);
    template<class Popup = BasePopup> Popup& ShowUntilClosed(PopUpType type, std::function<void()> afterwards) {
        auto& popup = PopUpManager::Instance()->Show<Popup>(type, false);
        popup.Initialize();
        listening = {};
        listening += popup.OnPopupClosed.Subscribe(std::move(afterwards));
        return popup;
    }

    static bool CheckConnection(bool isAdmitted);    // a problem is noted in the session
    static void ShowLoadingScreen(bool status);
    static void ForceUpdateCountdowns();    // if they have stood still while the game was away
};

// Asks the backend for the player's hour and rivals. Only after a join does it wait; otherwise the answers come in
// whatever state the yard is by then.
class LoadTournamentDataState : public BaseTournamentState {
public:
    enum class Params { CameFromSettings, CameFromShowInstructionsState };

    void Init() override;
    void Enter(const Parameters& parameters) override;
    void RemoveBlackScreen();    // who has just joined waits no longer

    static void ForgetTournament();    // until the backend is asked again

    static constexpr std::size_t UsersInBucket = 5;    // with the player

private:
    void AskForCycle();
    void AskForBucket();
    template<class... Ignored> std::function<void(Ignored...)> WhileInYard(void (LoadTournamentDataState::*answer)());

    void RemainingTimeHasBeenSaved();
    void PlayerIsNotInTournamentFromRemainingTime();
    void ErrorReceivingRemainingTime() { GiveUp(); }
    void BucketDataRetrieved();
    void ErrorWhileRetrievingUsers();
    void GiveUp();

    bool cameFromInstructionsState = false;    // a player who has just joined is waiting
};

// Puts the countdown on the yard's screen, or takes it away.
class CheckStatusOnlineModeLeaderboardCountdownState : public BaseTournamentState {
public:
    enum class Params { ForceShowing, CameFromLeaderboard, CameFromCheckButtonState };

    void Enter(const Parameters& parameters) override;

    // For other states, without a change to this one.
    void ShowJoinButtonIfDue() const;
    void CatchUp();    // with all that has happened since the buttons were checked

    bool forceCountdownEnded = false;    // for developers: the button comes as if the hour were over

private:
    void UpdateCountdownButton() const;
    void AddCountdownButton() const;
};

class CheckNewStateAfterLeaderboardState : public BaseHomeState {
public:
    enum class Params { CountdownEnded };

    void Enter(const Parameters& parameters) override;

private:
    bool HaveToShowCountdownButton() const;

    bool countdownEnded = false;
};

// Invites the player, and enters who accepts.
class ShowJoinTournamentPopupState : public BaseTournamentState {
public:
    enum class Params { ExplainFirst };

    void Init() override;
    void Enter(const Parameters& parameters) override;

    static constexpr int minutesOfUnlimitedLives = 60;

    bool forceShowConnectToInternetPopup = false;    // for developers

private:
    void Invite();
    void PlayerTriedToJoin();
    void PlayerHaveJoinedTournament(const std::string& tournamentId);
    void JoiningFailed();
};

// Greets who has joined. The unlimited lives fly to their counter, and the leaderboard follows.
class ShowStartingDududodizuVivoPopupState : public BaseTrailsState {
public:
    void Enter(const Parameters& parameters) override;

private:
    void SendHeart();
    void Finish() override;
};

// Shows the ranking, and when the time is up decides the tournament and grants its prize.
class ShowLeaderboardState : public BaseTournamentState {
public:
    void Enter(const Parameters& parameters) override;
    void Update() override { ForceUpdateCountdowns(); }

    static std::vector<UserScoreData> Ranking();    // at this moment. The player wins a tie for the first place

    bool forceShowConnectToInternetPopup = false;    // for developers

private:
    void ShowLeaderboard();
    void ShowUsers() const;
    void ShowInstructions();

    void DoEndOfTournamentLogic();
    void ScoreHasBeenRetrieved();
    bool SaveResult() const;       // tells whether the player has won
    static bool PlayerHasWon();    // by the rows shown last
    void ErrorRetrievingScore();
    void ShowRewardClaimedPopup();
    void CloseFor(std::function<void()> whatFollows);
    void ExitHandler();

    Ref<OnlineModeLeaderBoardPopup> leaderboardPopup;
    Ref<HowToPlayOnlineModePopup> howToPlayOnlineMode;    // while it is open
    Connection instructionsEnd;
    bool countdownEnded = false;
};

}    // namespace game
