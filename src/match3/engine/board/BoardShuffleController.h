#pragma once

#include "engine/base/Log.h"
#include "match3/board/TileList.h"
#include "match3/flow/logic/AbstractController.h"

#include <functional>

namespace game {

class Match3BoardPiece;

enum class ShuffleMode {
    None,               // leaves everything as it is
    Random,             // shuffles, and recolours the tiles of matches that come about
    RemovingMatches,    // exchanges pairs of tiles that make no match in their new places
};

// Keeps the player from being stuck: on a settled board without a move left it rearranges the tiles until there is one.
// When there can't be any, the level is lost, but not before the last special has been used.
class BoardShuffleController : public AbstractController {
public:
    using Pieces = std::vector<Match3BoardPiece*>;
    using FinishCallback = std::function<void(bool success, const TileList& shuffled)>;

    static inline Event<> OnBoardShuffleDetected;    // it is about to begin
    static inline Event<> OnBoardShuffleFinished;    // the tiles have their new places, with a move or without
    static inline Event<> OnBoardShuffleFailed;      // the level has been ended

    void InitializeController() override;

    // Soon checks whether a move is left, unless enough specials can be used: three, or one before the first move.
    void CheckBoard();
    void ForceCheckBoard();
    void ForceReshuffle(FinishCallback onFinishReshuffle);    // also when there is a move

    static bool CanPlayGoOn();           // there is a move or a special, or a reshuffle may bring one
    static TileList UsableSpecials();    // those that the player can set off without a match

    // Nothing begins while it is paused. A reshuffle whose tiles are away already only brings them back.
    void Pause(bool value);

    // The rearrangement alone, of these cells or of the whole board. Tells whether there is a move now.
    bool ReshuffleBoard(const Pieces& boardPieces);
    bool ReshuffleBoard();

    static inline int MovesDone = 0;    // by the player, in this level

    bool IsBoardReshuffling = false;
    int maxReshuffleTires = 5;
    ShuffleMode shuffleMode = ShuffleMode::Random;
    bool pauseNextReshuffle = false;    // a reshuffle doesn't begin while this is set
    bool activateLogging = false;

protected:
    // Take the tiles away and bring them back. By then they stand in their new cells.
    virtual Routine InCoroutine(TileList shuffles);
    virtual Routine OutCoroutine(TileList shuffles);

private:
    class BoardLock;
    void StartCheck(bool forceReshuffle, FinishCallback onFinishReshuffle);
    void CheckBoardDelayed();
    Routine CheckBoardLogic(bool forceReshuffle, FinishCallback onFinishReshuffle);
    Routine Reshuffle(FinishCallback onFinishReshuffle);
    void ReshuffleFailed();
    void Log(std::string_view text, LogLevel level = LogLevel::Info) const;

    bool paused = false;
    int reshufflesInARow = 0;    // since the player last had something to do
    RoutineHandle check;         // can be stopped until the tiles are taken away
};

}    // namespace game
