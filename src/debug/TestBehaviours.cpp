/*
 * Lets a developer try out single services by hand: tournament calls to the backend, a
 * notification, orders to a dog, and a few parts of levels. The components don't depend on each
 * other. Those for the backend and for the dog's orders act when one of their methods is called,
 * while the others do their work in OnStart or in every frame. What comes back from the backend is
 * at most logged.
 */
#include "TestBehaviours.h"

#include "app/events/GameEvents.h"
#include "app/services/ServiceLocator.h"
#include "engine/input/Touches.h"
#include "engine/motion/Animator.h"
#include "engine/navigation/NavMeshAgent.h"
#include "home/dogs/actor/DogController.h"
#include "home/dogs/catalogue/DogsAnimatorsParams.h"
#include "home/dogs/machine/DogFSM.h"
#include "home/dogs/states/idle/PoseStates.h"
#include "home/dogs/yard/DogsController.h"
#include "level/Serializer.h"
#include "level/WinConditionSO.h"
#include "match3/board/Match3BoardElement.h"
#include "match3/flow/goals/AbstractWinCondition.h"
#include "services/device/NotificationSenderService.h"
#include "services/tournament/CloudFunctionsService.h"
#include "services/tournament/LeaderboardService.h"

namespace game {

// ---- The tournament

static void LogAnswer(const CloudFunctionsService::Call& call) {
    // A call that failed logs its problem in place of a result.
    LogInfo("[CloudFunctionsTest] " + (call.Succeeded() ? WriteJson(call.Result()) : call.Problem()));
}

void CloudFunctionsTest::AddPlayerToTournament() {
    // Only a signed-in user with an id joins. The callbacks are empty, so the answer goes unheard
    // here.
    if (auto& current = auth->CurrentUser(); current && !current->id.empty())
        Service<CloudFunctionsService>().PlayerJoinTournament({}, {});
}

void CloudFunctionsTest::IncrementScoreOfUser() { Service<CloudFunctionsService>().SaveScoreOfPlayer(2, 1, {}, {}); }

void CloudFunctionsTest::AddMockedDataOfPlayer(const AddMockedDataOfPlayerEvent& event) {
    // The fields are sent as text, so the numbers are converted first.
    Service<CloudFunctionsService>().AddMockedDataOfPlayer({{"playerName", event.playerName},
                                                            {"playerId", event.playerId},
                                                            {"minute", ToText(event.minutesInTournament)},
                                                            {"second", ToText(event.secondsInTournament)},
                                                            {"level", ToText(event.level)},
                                                            {"score", ToText(event.score)}});
}

void CloudFunctionsTest::CallGetScoreOfPlayer() { Service<CloudFunctionsService>().GetScoreOfPlayer(LogAnswer, {}); }
void CloudFunctionsTest::CallGetLeaderboard() {
    Service<LeaderboardService>().GetUsersFromFirebaseInSameBucket({}, {});
}

void CloudFunctionsTest::GetInfoOfBucketOfPlayerTimeOut() {
    constexpr double timeoutSeconds = 5;
    // This asks the same function as GetDurationOfTournamentForPlayer, but with the player's name
    // and a limit of 5 seconds. The line it logs is fixed and says nothing of the answer.
    auto call = functions->Call("getDurationOfTournamentForPlayer",
                                {{"playerName", Service<CloudFunctionsService>().GetPlayerName()}});
    WithTimeout(call, timeoutSeconds).Then([](auto&) { LogInfo("Data"); });
}

void CloudFunctionsTest::GetDurationOfTournamentForPlayer() {
    functions->Call("getDurationOfTournamentForPlayer").Then(LogAnswer);
}

void CloudFunctionsTest::StartNewTournament() { functions->Call("startTournament").Then(LogAnswer); }
void CloudFunctionsTest::MakeCountdownEndsDebug() { The<MakeOnlineCountdownTimeEndedEvent>().Fire(); }

void CloudFunctionsTest::AuthStateChanged(std::string_view arguments) {
    LogInfo(Format("** In Auth State Changed {0}", arguments));
    auto& current = auth->CurrentUser();
    // The old user is still in `user` here, so this must come before the assignment. It also
    // speaks when one user follows another directly, and stays silent while none was known before.
    if (user && user != current) LogInfo("Signed out " + user->id);
    user = current;
    authenticated = user.has_value();
    LogInfo("** End of AuthStateChanged **");
}

int CloudFunctionsTest::NumericKeyPressed() {
    // Counting upwards makes the lowest key win. The sum relies on the digit keys having
    // consecutive codes: 3 is Digit1 + 2.
    for (int number = 1; number <= 8; ++number)
        if (The<Touches>().WentDown(static_cast<Key>(static_cast<int>(Key::Digit1) + number - 1))) return number;
    return -1;
}

// ---- Notifications

void TestingNotification::OnStart() {
    Service<INotificationSenderService>().SendNotification("Your Title", "Your Text",
                                                           The<Clock>().LocalNow() + TimeSpan::FromSeconds(60), "");
}

void TestingNotification::Disconnected() { LogInfo("[TestingNotification] DIsconnected"); }

// ---- Dogs

DogFSM* DogBehaviorTester::SelectedDog() const {
    // A null result means that no dog is selected, and the orders below then do nothing. The
    // controller itself has to be set.
    return dogsController->dogSelected ? &dogsController->dogSelected->DogFsm() : nullptr;
}

void DogBehaviorTester::Stand() {
    if (auto* dog = SelectedDog()) dog->ChangeState(typeid(DogStandState));
}

void DogBehaviorTester::Sit() {
    if (auto* dog = SelectedDog()) dog->ChangeState(typeid(DogSitState));
}

void DogBehaviorTester::Lie() {
    // Lying and sleeping go through Rest with a value for the animator, not through a change to a
    // named state as in Stand and Sit.
    if (auto* dog = SelectedDog()) dog->Rest(DogsAnimatorsParams::dogLieStateValue);
}

void DogBehaviorTester::Sleep() {
    if (auto* dog = SelectedDog()) dog->Rest(DogsAnimatorsParams::dogSleepStateValue);
}

void TEST_dogController::OnFrame() {
    // The length drops the direction: a velocity of (3, 0, 4) gives 5.
    animator->SetFloat("speed", navAgent->Velocity().Length());
    animator->SetFloat("rotation_speed", navAgent->angularSpeed);
}

// ---- Levels

void TestFindCustomSerializer::OnStart() {
    if (winCondition) LogInfo(WriteJson(Write(Serializer::Serialize<AbstractWinConditionSO>(*winCondition))));
}

void TestBoard::OnStart() {
    Keep(Match3BoardElement::OnAnyElementSelected.Subscribe([](Match3BoardElement&, bool) {}));
}

}    // namespace game
