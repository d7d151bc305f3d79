#pragma once

#include "engine/scene/SceneObject.h"
#include "ui/home/trails/TrailInterfaces.h"

namespace engine {
class Animator;
}

// The tournament on the yard's screen: first a button to join, then one that counts down.
namespace game {

class TournamentClock;

class OnlineModeJoinButtonView : public Component {
public:
    void ShowInstructions() { OnButtonPressed.Raise(Host()); }

    Event<SceneObject&> OnButtonPressed;
};

class OnlineModeJoinButtonController : public Component {
public:
    void KeepUp();                      // shows the button while the player can join, and removes it otherwise
    void ShowJoinTournamentButton();    // unless it is there
    void RemoveButton();
    void AddSubscription();    // once, however often it is called

    bool HasButtonShowed() const { return JoinButtonView(); }
    OnlineModeJoinButtonView* JoinButtonView() const { return joinButtonView.Get(); }

    Event<> OnShowJoinToTournamentPopup;

    Ref<SceneObject> container;
    Ref<OnlineModeJoinButtonView> buttonTemplate;

private:
    Ref<OnlineModeJoinButtonView> joinButtonView;
    Connection presses;
};

// Shows the time that is left, and after it an exclamation mark. The points of a level fly to it.
class OnlineModeCountdownButtonView : public Component, public ITrailReceiver, public IAnimatorSetter {
public:
    void Init();
    void StartCountdown();
    void CountdownEnded();
    void ShowLeaderboard() { OnButtonPressed.Raise(Host()); }

    void SetAnimatorStatus(bool isEnabled) override;
    SceneObject* GetTrailReceiver() const override { return trailReceiver.Get(); }
    SceneObject* GePunchableElement() const override { return trailReceiver.Get(); }

    Event<SceneObject&> OnButtonPressed;
    Event<> OnCountdownEnded;

    Ref<TournamentClock> timeLabel;
    Ref<SceneObject> exclamationIcon, timeContainer, trailReceiver;
    Ref<Animator> animator;

private:
    Connection timeEnd;
};

// A press of its button fires ShowLeaderboardEvent, the end of the time OnlineCountdownTimeEndedEvent.
class OnlineModeCountdownController : public Component {
public:
    void KeepUp();              // shows the button while the player has a tournament: its countdown, or that it is over
    void AddCountdownView();    // this and the next replace the button that is there
    void AddCountdownViewWithoutTimer();
    void RemoveCountdownButtonView();
    void CountdownHasEnded();    // only changes the button's look

    bool HasCountdownShowed() const { return CountdownButtonView(); }
    OnlineModeCountdownButtonView* CountdownButtonView() const { return countdownButtonView.Get(); }

    void CountdownHaveBeenEndedInAForceWay() { CountdownButtonEnded(); }    // by developers

    Ref<SceneObject> container;
    Ref<OnlineModeCountdownButtonView> buttonTemplate;

private:
    void CountdownButtonEnded();

    Ref<OnlineModeCountdownButtonView> countdownButtonView;
    Connection presses, timeEnd;
};

}    // namespace game
