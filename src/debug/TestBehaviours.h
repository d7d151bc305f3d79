#pragma once

#include "data/Engine.h"
#include "engine/scene/SceneObject.h"
#include "platform/Backend.h"

namespace engine {
class Animator;
class NavMeshAgent;
}    // namespace engine

// Components with which a developer tries out one service each.
namespace game {

class AbstractWinCondition;
class DogFSM;
class DogsController;
struct AddMockedDataOfPlayerEvent;

// Calls the backend's functions for the tournament.
class CloudFunctionsTest : public Component {
public:
    void AddPlayerToTournament();
    void IncrementScoreOfUser();
    void AddMockedDataOfPlayer(const AddMockedDataOfPlayerEvent& event);
    void CallGetScoreOfPlayer();
    void CallGetLeaderboard();
    void GetInfoOfBucketOfPlayerTimeOut();
    void GetDurationOfTournamentForPlayer();
    void StartNewTournament();
    void MakeCountdownEndsDebug();

    void AuthStateChanged(std::string_view arguments);
    static int NumericKeyPressed();    // the lowest of 1 to 8 that went down in this frame, or -1

    // Whoever adds the component sets these two.
    platform::Functions* functions = nullptr;
    platform::Authentication* auth = nullptr;
    bool authenticated = false;

private:
    std::optional<platform::User> user;    // as last seen
};

// Schedules a notification for a minute later.
class TestingNotification : public Component {
public:
    static void Disconnected();

    void OnStart() override;
};

// Gives orders to the dog that is selected, if one is.
class DogBehaviorTester : public Component {
public:
    void Stand();
    void Sit();
    void Lie();
    void Sleep();

    Ref<DogsController> dogsController;

private:
    DogFSM* SelectedDog() const;
};

// Tells an animator how fast an agent goes and may turn.
class TEST_dogController : public Component {
public:
    Ref<NavMeshAgent> navAgent;
    Ref<Animator> animator;

    void OnFrame() override;
};

// Logs a goal as a level file would hold it.
class TestFindCustomSerializer : public Component {
public:
    Ref<AbstractWinCondition> winCondition;

    void OnStart() override;
};

// Hears of every selection on a board: the place for a breakpoint.
class TestBoard : public Component {
public:
    void OnStart() override;
};

}    // namespace game
