#pragma once

#include "app/services/Singleton.h"
#include "data/BoardTypes.h"
#include "data/RewardTypes.h"

#include <vector>

namespace game {

class AbstractLoseCondition;
class AbstractMatchesFinder;
class AbstractWinCondition;
class BoardData;
class DefaultTile;
class LevelBoardData;
class Match3BoardPiece;
class MatchesUndoer;
class TileMovementService;

// The hub of one level: its boards in sequence, what it is won and lost by, its start and its end.
class Match3BoardGameLogic : public Singleton<Match3BoardGameLogic> {
public:
    Match3BoardGameLogic() = default;
    Match3BoardGameLogic(const Match3BoardGameLogic&);

    static inline Event<> OnInitialized;                          // the first board has been shown
    static inline Event<BoardData*, BoardData*> OnChangeBoard;    // from, to; null before the first and after the last
    static inline Event<BoardData&> OnStartBoard, OnShowBoard;
    static inline Event<> OnStartGame;      // the moves are set
    static inline Event<> OnRestartGame;    // after a continue
    static inline Event<DefaultTile&> OnNewTriggerCreatedByContinue;

    Event<BoardData&> OnWinBoard;           // its goal is met
    Event<> OnWinPending, OnLosePending;    // decided; the level ends when the board has settled
    Event<> OnWinFinished, OnLoseFinished;
    Event<int> OnPlayerContinuedLevelAfterLosing;    // how many continues this attempt has had

    // For those who may live without a level. Null when there is no board in play.
    static BoardData* CurrentBoard();
    static void TryCheckStableBoard();
    static bool BoardReshuffleEnabled();    // of the current board

    // Those of the level go before those of the board. Null without a level or a board.
    AbstractWinCondition* CurrentWinCondition() const;
    AbstractLoseCondition* CurrentLoseCondition() const;

    void StartGame(int nRetries);
    void FinishGame(bool win);
    void CountNewMovementService();    // one move of the current limit

    // Whether a tile is still at something, or an effect is on its way to a goal.
    bool CheckAnyTilePendingAction() const;
    void IncrementCanWinLoseGame() { ++canWinLoseChecked; }
    void DecrementCanWinLoseGame();    // 0.1 s later

    bool IsGameOver() const { return isGameOver; }

    Ref<BoardData> CurrentBoardData;
    Ref<game::LevelBoardData> LevelBoardData;
    Ref<AbstractMatchesFinder> MatchesFinder;
    Ref<game::MatchesUndoer> MatchesUndoer;                // may be none
    Ref<game::TileMovementService> TileMovementService;    // beside this component
    std::vector<Ref<Match3BoardPiece>> TileSpawners;       // cells; they come and go by themselves
    Ref<SceneObject> boardVisualContainer;                 // above the level's boards

    int Retries = 0;
    float GlobalDifficultyBias = 0;
    bool IsReady = false;
    bool IsInTutorial = false;
    bool isUsingPowerUps = false;    // one is selected and waits for its target
    PowerUpType selectedPowerUp = PowerUpType::ColourBall;
    int frisbiesFlying = 0;
    int canWinLoseChecked = 0;    // effects that hold back the end of the level
    bool boardIsShaking = false;

    void OnCreate() override;

private:
    Routine ManageGameEnd(bool hasWin);

    bool isGameOver = false;
};

}    // namespace game
