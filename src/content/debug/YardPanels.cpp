#include "app/events/GameEvents.h"
#include "content/debug/DebugParts.h"
#include "debug/DebugHome.h"
#include "debug/Indicators.h"
#include "debug/TestBehaviours.h"
#include "home/flow/HomeFSM.h"
#include "ui/home/hud/HomeUIController.h"

namespace game::debugparts {

static constexpr int yardColumns = 4;

static void AddCheatKeys(Under sheet, DebugHome& panel) {
    auto& player = AddKeys(sheet, "Player", yardColumns);
    AddKey(player, "+ Life", panel, &DebugHome::AddLive);
    AddKey(player, "- Life", panel, &DebugHome::ReduceLive);
    AddKey(player, "+ Coins", panel, &DebugHome::AddCoins);
    AddKey(player, "+ Gems", panel, &DebugHome::AddPremiumCoins);
    AddKey(player, "+ Happiness", panel, &DebugHome::AddHappiness);
    AddKey(player, "- Happiness", panel, &DebugHome::RemoveHappiness);
    AddKey(player, "Free camera", panel, &DebugHome::RemoveCameraCollider);

    auto& levels = AddKeys(sheet, "Levels and events", yardColumns);
    panel.levelInput = &AddField(levels, "level to play");
    AddKey(levels, "Play level", panel, &DebugHome::LoadLevel);
    panel.unlockLevelInput = &AddField(levels, "next level");
    AddKey(levels, "Unlock level", panel, &DebugHome::UnlockLevel);
    panel.increaseLevelQuestButton = &AddKey(levels, "+ Journey", panel, &DebugHome::IncreaseLevelQuest);
    panel.resetLevelQuestButton = &AddKey(levels, "Reset journey", panel, &DebugHome::ResetLevelQuest);
    panel.waglyPassButton = &AddKey(levels, "+ Pass", panel, &DebugHome::IncreaseLevelWaglyPass);
    panel.resetWaglyPass = &AddKey(levels, "Reset pass", panel, &DebugHome::ResetLevelWaglyPass);
    panel.microquestButton = &AddKey(levels, "+ Micro-quest", panel, &DebugHome::IncreaseMicroquestLevel);
}

static void AddTutorialKeys(Under sheet, DebugTutorial& debugger) {
    auto& keys = AddKeys(sheet, "Running tutorial", yardColumns);
    AddKey(keys, "Complete", debugger, &DebugTutorial::CompleteTutorial);
    AddKey(keys, "Stop", debugger, &DebugTutorial::DisableTutorials);
    AddKey(keys, "Fast-forward", debugger, &DebugTutorial::TestTutorial);
}

static void AddDogKeys(Under sheet, DogBehaviorTester& tester) {
    auto& keys = AddKeys(sheet, "Selected dog", yardColumns);
    AddKey(keys, "Stand", tester, &DogBehaviorTester::Stand);
    AddKey(keys, "Sit", tester, &DogBehaviorTester::Sit);
    AddKey(keys, "Lie", tester, &DogBehaviorTester::Lie);
    AddKey(keys, "Sleep", tester, &DogBehaviorTester::Sleep);
}

// Adds one of four made-up rivals to the tournament, with a score from the start.
static void MakeUpRival() {
    auto& rival = The<AddMockedDataOfPlayerEvent>();
    int number = The<Random>().Range(1, 5);
    rival.playerName = Format("Tester {0}", number);
    rival.playerId = Format("tester {0}", number);
    rival.level = 1;
    rival.score = The<Random>().Range(1, 100);
    rival.Fire();
}

static void AddServiceKeys(Under sheet, SceneObject& root) {
    using Test = CloudFunctionsTest;
    auto& test = root.Add<Test>();
    test.functions = &The<platform::Backend>().functions;
    test.auth = &The<platform::Backend>().authentication;
    test.Keep(test.auth->OnStateChanged([&test] { test.AuthStateChanged({}); }));
    Answer<AddMockedDataOfPlayerEvent>(test, &Test::AddMockedDataOfPlayer);

    auto& keys = AddKeys(sheet, "Tournament and device (answers go to the log)", yardColumns);
    AddKey(keys, "Join", test, &Test::AddPlayerToTournament);
    AddKey(keys, "+ Score", test, &Test::IncrementScoreOfUser);
    AddKey(keys, "+ Rival").wired.push_back(MakeUpRival);
    AddKey(keys, "End countdown", test, &Test::MakeCountdownEndsDebug);
    AddKey(keys, "Get score", test, &Test::CallGetScoreOfPlayer);
    AddKey(keys, "Get ranking", test, &Test::CallGetLeaderboard);
    AddKey(keys, "Get duration", test, &Test::GetDurationOfTournamentForPlayer);
    AddKey(keys, "Get within 5 s", test, &Test::GetInfoOfBucketOfPlayerTimeOut);
    AddKey(keys, "Start new", test, &Test::StartNewTournament);
    AddKey(keys, "Notification").wired.push_back([root = Ref(&root)] { root->Add<TestingNotification>(); });
}

void BuildYardTools(SceneObject& root, HomeFSM& machine) {
    constexpr float right = -190, top = -150;    // clear of the counters and the events' icons
    auto& screen = AddScreen(root);
    auto& tab = AddKey(screen, "Debug").PlaceAt(at::topRight, {right - keySize.x / 2, top}, keySize);
    auto& panel = AddElement(screen, "Debug Home").Fill().Host().Add<DebugHome>();
    tab.Wire(panel, &DebugHome::ShowDebug);
    panel.homeHUD = machine.homeHUD;
    panel.SetHomeUIController(*machine.homeUIController);
    panel.homeUIOpacity = &machine.homeUIController->Host().Add<Group>();
    panel.debugButtonsOpacity = &panel.Host().Add<Group>();
    panel.fpsCounter = &root.Add<FPSCounter>();

    // "Hide UI" and "Hide buttons" still answer while they can't be seen: they bring everything back.
    auto& bar = AddSheet(panel, "bar", {right + gap, top + keySize.y / 2 + gap});
    auto& barKeys = AddKeys(bar, "", 3);
    AddKey(barKeys, "Hide UI", panel, &DebugHome::HideUI);
    AddKey(barKeys, "Hide buttons", panel, &DebugHome::HideDebugButtonPressed);
    auto& close = AddKey(barKeys, "Close", panel, &DebugHome::HideDebug);

    auto& sheet = AddSheet(panel, "sheet", {right + gap, top - keySize.y / 2 - gap});
    panel.buttonsToHide = {&sheet.Host(), &close, &tab.Host()};
    AddCheatKeys(sheet, panel);
    AddTutorialKeys(sheet, root.Add<DebugTutorial>());
    auto& dogTester = root.Add<DogBehaviorTester>();
    dogTester.dogsController = machine.dogsController;
    AddDogKeys(sheet, dogTester);
    AddServiceKeys(sheet, root);
}

}    // namespace game::debugparts
