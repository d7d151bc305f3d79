#pragma once

#include "app/services/Singleton.h"
#include "data/AssetReferences.h"
#include "data/BoardTypes.h"
#include "data/RewardTypes.h"
#include "match3/flow/logic/LevelEnd.h"

#include <functional>
#include <vector>

namespace game {

class AbstractLoseCondition;
class AbstractMatchesFinder;
class AbstractWinCondition;
class BoardData;
class ConfigLevel;
class DefaultTile;
class DynDifficultyPlayerReference;
class LevelBoardData;
class LevelLoader;
class Match3BoardElement;
class Match3BoardPiece;
class MatchesUndoer;
class TileMovementService;

// The hub of one level: its boards in sequence, what it is won and lost by, its start and its end.
//
//     logic.Init();
//     logic.SetLevelLoader(loader);
//     logic.LoadLevel();             // the first board is there
//     logic.ShowHideBoard(true);
//     logic.StartGame(retries);      // the player may begin
class Match3BoardGameLogic : public Singleton<Match3BoardGameLogic> {
public:
    static inline Event<> OnInitialized;                          // the first board has been shown
    static inline Event<BoardData*, BoardData*> OnChangeBoard;    // from, to; null before the first and after the last
    static inline Event<BoardData&> OnStartBoard, OnShowBoard;
    static inline Event<> OnStartGame;      // the moves are set
    static inline Event<> OnRestartGame;    // after a continue
    static inline Event<DefaultTile&> OnNewTriggerCreatedByContinue;

    Event<> OnNewMove;                      // raised before a tutorial hears of the move: its last one costs no life
    Event<BoardData&> OnWinBoard;           // its goal is met
    Event<> OnWinPending, OnLosePending;    // decided; the level ends when the board has settled
    Event<> OnWinFinished, OnLoseFinished;
    Event<int> OnPlayerContinuedLevelAfterLosing;    // how many continues this attempt has had

    // ---- For callers that may exist without a level. Without a board in play these return null and false.
    static BoardData* CurrentBoard();
    static void TryCheckStableBoard();
    static bool IsBoardStable();                 // nothing moves, flies or waits: goals and limits may report
    static bool BoardPieceSideMovesEnabled();    // as the current board's settings say
    static bool BoardReshuffleEnabled();
    static bool FinalPartyEnabled();

    // ---- The start of the level
    void Init();
    void SetLevelLoader(LevelLoader& foundLevelLoader);
    void LoadLevel();
    void ShowHideBoard(bool show);
    void StartGame(int nRetries);
    bool IsEndlessMode() const { return isEndlessMode; }    // as it was at the level's start; a win may open the mode

    // ---- Boards
    int CurrentBoardCount() const { return currentBoardIndex + 1; }
    int TotalBoardCount() const;
    bool HasNextBoard() const { return currentBoardIndex < TotalBoardCount() - 1; }
    bool IsFirstBoard() const { return currentBoardIndex == 0 && TotalBoardCount() > 0; }
    void ShowNextBoard(std::function<void()> onFinish = {});    // not while another one is coming
    bool IsChangingBoard() const { return boardChange.IsRunning(); }

    // A limit of the whole level goes before the board's own. Null without a level or a board.
    AbstractLoseCondition* CurrentLoseCondition() const;
    AbstractWinCondition* CurrentWinCondition() const;
    bool IsGlobalLoseCondition() const;

    // ---- Play
    static void AllowInput(bool allow);    // each call with false needs one with true
    void SetGameActivation(bool active);
    void SetBoardEnabledState(bool isEnabled, bool applyToSpawners);
    void CountNewMovementService();                           // one move of the current limit
    Match3BoardPiece* GetFirstAvailableBoardPiece() const;    // a random one on the screen, and no hole
    float GetLevelProgress(bool inGame) const;                // in percent

    // ---- The end of the level
    LevelEnd& End() const { return *end; }
    void FinishGame(bool win) { end->FinishGame(win); }
    EndPhase Phase() const { return end->Phase(); }
    bool IsWon() const { return Phase() == EndPhase::WinPending || Phase() == EndPhase::Won; }
    bool IsGoalMet() const { return end->IsGoalMet(); }
    bool IsGameOver() const { return end->IsGameOver(); }
    static void ExecuteExtraActionToDo(const SceneObject* extraActionToDo, std::function<void()> onFinish);
    bool CheckAnyTilePendingAction() const;    // a tile is still at something, or an effect holds the end back

    // ---- A continue after a loss: more of what has run out and, unless it is NORMAL, a special tile; play goes on.
    void UpdateConditions(int extraMoves, int extraTime, TileType specialTile, int totalContinues);
    void Restart();

    // ---- What the screen and the level set
    Ref<AbstractMatchesFinder> MatchesFinder;              // Init finds this and the next one if they aren't set
    Ref<game::MatchesUndoer> MatchesUndoer;                // may be none
    Ref<game::TileMovementService> TileMovementService;    // beside this component
    Ref<SceneObject> boardVisualContainer;                 // above the level's boards
    Template WinExtraActionToDo;                           // what is played after a win
    bool ApplyExtraActionWhenChangeBoard = false;          // each board has a win action of its own, played as it ends
    float timeToChangeBoard = 5;                           // seconds that the settled board stays before the next
    bool stopSpawnWhenChangeBoard = false;
    bool stopSpawnWhenWinGame = false;
    bool stopSpawnWhenLoseGame = true;
    DynDifficultyPlayerReference* bestPlayerReference = nullptr;

    // ---- The present state of the level
    Ref<BoardData> CurrentBoardData;
    Ref<game::LevelBoardData> LevelBoardData;
    std::vector<Ref<Match3BoardPiece>> TileSpawners;    // cells where tiles enter; each adds and removes itself
    int Retries = 0;
    float GlobalDifficultyBias = 0;
    bool IsReady = false;
    bool IsInTutorial = false;
    bool isUsingPowerUps = false;    // one is selected and waits for its target
    PowerUpType selectedPowerUp = PowerUpType::ColourBall;
    bool boardIsShaking = false;

    void OnCreate() override;

private:
    static game::ConfigLevel* Switches();

    void InitComponent();
    Routine ChangeBoard(std::function<void()> onFinish);
    Routine StopCurrentBoard();
    void InitCurrentBoard();
    void CheckConditions();
    void SetUpMoves();
    void AnyElementDestroyed(Match3BoardElement& boardElement);    // counts for the micro-quest

    Ref<LevelLoader> levelLoader;
    int currentBoardIndex = -1;
    bool initializedGlobalLoseCondition = false;
    Ref<LevelEnd> end;    // beside this component
    bool gameHasStarted = false, isEndlessMode = false;
    RoutineHandle boardChange;
    Connections conditions;    // of the current board
};

}    // namespace game
