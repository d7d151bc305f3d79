#pragma once

#include "app/flow/ApplicationFSM.h"
#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/setup/LevelLoader.h"
#include "match3/engine/board/PossibleMatchesController.h"
#include "match3/engine/matches/LockChecker.h"
#include "match3/flow/goals/AbstractLoseCondition.h"
#include "match3/flow/logic/ControllerManager.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"
#include "match3/flow/states/GameFSM.h"
#include "match3/flow/statistics/GameStatsCollector.h"
#include "platform/local/LocalRemoteCalendar.h"
#include "services/config/RemoteConfigStrings.h"
#include "services/levels/LevelGameManagerService.h"
#include "tests/liveops/LiveGame.h"
#include "tests/match3/DrawnLevel.h"

namespace game {

// The level scene of the shipped game, played by touching the screen:
//
//     Begin(6);    // or Begin(6, drawnLevel.Text())
//     Move();
//     Tap("settings");
//     Answer(PopUpType::Settings, "KeepPlayingKeyId");
//
// Picture saves the screen where PICTURES asks for it.
struct PlayedScene : LiveGame {
    PlayedScene() {    // who has taken the day's reward already
        Progress().DailyRewardCollected()->timestampDate = Now();
        WholeGame::SeeHomeTutorials();
    }

    // Loads a level as the yard would, for a player who has won those before it. A text takes the place of its file,
    // also in a retry, and has no tutorial.
    void Open(int level, const std::string& text = {}) {
        The<Random>().Seed(1);
        Progress().MaxLevelWon() = std::max(Progress().MaxLevelWon(), level - 1);
        if (!text.empty()) SkipTutorial(level);
        loads = The<Scenes>().OnLoaded.Subscribe([text](const Scene&) {
            if (auto* loader = The<Scenes>().FindFirst<LevelLoader>()) loader->levelAsset = text;
        });
        Session().CurrentLevel = level;
        Session().previousSceneType = SceneType::ResortScene;
        Ref before = The<Scenes>().FindFirst<GameFSM>();
        Service<ApplicationFSMService>().ApplicationFSM().GoToGameLoadingState();
        Until([&] { return !before && State(); });
    }
    void Begin(int level, const std::string& text = {}) {    // as far as play
        SkipTutorial(level);
        Open(level, text);
        UntilIn<CurrentlyPlayingState>();
    }
    static void SkipTutorial(int level) {
        if (auto* tutorial = Service<LevelGameManagerService>().GetLevel(level)->inGameTutorialConfig)
            Progress().InGameTutorialViewedList().emplace_back(NameOf(tutorial->tutorialName));
    }

    // A player who has won so many in a row since the events began after level 20, and is still in the campaign.
    void ArriveAsVeteran(int streak, platform::Texts published = {}) {
        published.merge(platform::PublishedCalendar(Now()));
        published[RemoteConfigStrings::LevelEndlessModeActive] = "1000";
        Dictionary values;
        for (auto& [key, value] : published) values.Set(key, value);
        Reopen(Now(), WriteJson(values));
        ArriveWithLevel(20);
        Win(streak);
    }

    // ---- What is there
    static GameSessionData& Session() { return *GameSessionData::Find(); }
    static GameFSM& Machine() { return *Ref(The<Scenes>().FindFirst<GameFSM>()); }
    static Match3BoardGameLogic& Logic() { return *Match3BoardGameLogic::Instance(); }
    static CurrentLevelData& Statistics() { return Machine().gameStatsCollector->currentLevelInfo; }
    static int Left() { return Logic().CurrentLoseCondition()->GetLoseCondLeft(); }
    static PopUpType Popup() { return WholeGame::Popup(); }
    static FSM::FSMState* State() {
        auto* machine = The<Scenes>().FindFirst<GameFSM>();
        return machine ? machine->GetCurrentState() : nullptr;
    }
    template<class T> static bool IsIn() { return dynamic_cast<T*>(State()); }
    virtual FSM::FSMState* StateOfScene() const { return State(); }    // the yard has a machine of its own
    std::string Where() const {
        auto* state = StateOfScene();
        return (state ? FullName(typeid(*state)) : "no state") + " with the popup " + std::string(NameOf(Popup()));
    }
    static bool IsSettled() { return Match3BoardGameLogic::IsBoardStable() && !LockChecker::Instance()->IsLocked(); }

    // ---- Waiting. What doesn't come ends the test.
    void Wait(double seconds) { game->Pass(seconds); }
    void Until(const std::function<bool()>& isThere, double mostSeconds = 40) {
        for (int frame = 0; !isThere(); ++frame) {
            if (frame > mostSeconds * 60) throw std::runtime_error("Waited in vain, in " + Where() + Complaints());
            game->process.RunFrames(1);
        }
    }
    template<class T> void UntilIn() { Until(IsIn<T>); }
    void UntilOpen(PopUpType type) {
        Until([&] { return Popup() == type && !PopUpManager::Instance()->PopUpStack().back()->IsClosing(); });
        Wait(0.6);
    }
    void UntilHome() {
        Until([] { return WholeGame::LoadedScenes() == std::vector<std::string>{"HomeResort2D"}; });
    }
    void UntilRetried() {
        Ref before = &Machine();
        Until([&] { return !before && IsIn<CurrentlyPlayingState>(); });
    }

    // ---- Touching
    void Touch(Vector2 from, std::optional<Vector2> to = {}) {
        Feed(TouchPhase::Began, from);
        if (to) Feed(TouchPhase::Moved, *to);
        Feed(TouchPhase::Ended, to.value_or(from));
    }
    static Vector2 PointOf(int row, int column) {
        return Camera::Main()->ScreenPoint((*Logic().CurrentBoardData)[row, column]->Host().Position());
    }
    void TapCell(int row, int column) { Touch(PointOf(row, column)); }
    void Drag(Vector2 from, TileMoveDirection direction) {
        static constexpr std::array<Vector2, 4> ways{Vector2{-60, 0}, {0, 60}, {60, 0}, {0, -60}};
        Touch(from, from + ways.at(static_cast<std::size_t>(direction)));
    }
    void Drag(int row, int column, TileMoveDirection direction) { Drag(PointOf(row, column), direction); }
    void Settle() {
        Wait(0.1);
        Until(IsSettled);
    }
    void Move() {    // the best one, until the board has settled
        Until([] { return IsSettled() && FindController<PossibleMatchesController>()->GetBestPossibleMatch(); });
        auto* move = FindController<PossibleMatchesController>()->GetBestPossibleMatch();
        Drag(Camera::Main()->ScreenPoint(move->triggeredTile->WorldPosition()), move->tileMovement);
        Settle();
    }

    // The button that says this term or has this name: of the uppermost popup, or without one of the screen.
    void Tap(std::string_view name) {
        auto& popups = PopUpManager::Instance()->PopUpStack();
        for (auto* button :
             popups.empty() ? The<Scenes>().FindAll<Button>() : popups.back()->Host().FindAllBelow<Button>()) {
            auto* label = button->Host().FindBelow<LocalizedLabel>();
            if (button->Host().name == name || (label && label->Term() == name)) return game->Tap(*button);
        }
        throw std::runtime_error("There is no button " + std::string(name));
    }
    void Answer(PopUpType popup, std::string_view button) {
        UntilOpen(popup);
        Tap(button);
    }
    void PressBack() {
        The<Touches>().FeedKey(Key::Back);
        game->process.RunFrames(1);
    }
    void DeclineContinue() {
        UntilOpen(PopUpType::OutOfMoves);
        while (IsIn<OutOfMovesState>()) {
            PressBack();
            Wait(0.5);
        }
    }

    static void Picture(const std::string& name) { settings::SavePicture(name); }

    void TearDown() override { EXPECT_EQ(Complaints(), ""); }

private:
    void Feed(TouchPhase phase, Vector2 point) {
        The<Touches>().Feed(Touches::mouse, phase, point);
        game->process.RunFrames(1);
    }
    std::string Complaints() const {
        std::string lines;
        for (auto& line : game->log.lines)
            if (line.level >= LogLevel::Error) lines += "\n" + line.text;
        return lines;
    }

    Connection loads;
};

}    // namespace game
