#pragma once

#include "data/Engine.h"
#include "match3/board/BoardCoord.h"
#include "match3/board/play/Move.h"
#include "match3/board/TileColorType.h"

#include <array>
#include <vector>

namespace game {

class AbstractWinCondition;
class BoardData;
class Match3BoardPiece;

// A cell of the board as it will be when everything that falls has fallen.
struct SimulatedBoardInfo {
    TileColorType tileColor = TileColorType::None;
    bool empty = false;
    bool tileCanFall = false;
    FallDirection fallDirection = FallDirection::Down;
};

struct WinConditionColorInfo {
    TileColorType tileColor;
    float progress;    // 0 to 1
};

// What the adaptive difficulty asks about a board: what lies on it, how far its goals are, and where a new tile will
// land among which others. The spawners of the board share it.
class AdaptiveDifficultyBoardData {
public:
    explicit AdaptiveDifficultyBoardData(BoardData& board) : boardData(board) {}

    void Update();    // looks at the board; all answers are of this moment

    // ---- On the board
    int NumTriggers() const { return numTriggers; }    // special tiles
    int NumDroppersOnBoard() const { return numDroppers; }
    float GetColorDensity(TileColorType color) const;    // its share of the plain tiles

    // ---- Goals
    float GetTotalProgress(float mudPercentageFor0Progress) const;    // 0 to 1
    std::vector<WinConditionColorInfo> WinConditionsColors() const;
    int NumDroppersOnWC() const;    // still to be collected

    // ---- Around the place of a new tile
    BoardCoord GetDestinationCoord(BoardCoord spawner) const;
    unsigned GetPointsForColor(TileColorType color, BoardCoord at) const;    // more for more tiles and nearer ones
    bool WouldMakeNormalMatch(TileColorType color, BoardCoord at) const;     // of exactly three

    BoardData& boardData;

private:
    std::vector<AbstractWinCondition*> WinConditions() const;
    void Count(const Match3BoardPiece& piece);
    void Settle();
    bool IsInside(BoardCoord at) const;
    SimulatedBoardInfo& At(BoardCoord at);
    const SimulatedBoardInfo& At(BoardCoord at) const { return const_cast<AdaptiveDifficultyBoardData*>(this)->At(at); }
    bool Has(TileColorType color, BoardCoord at) const;
    bool CanSlide(BoardCoord from, int side) const;
    bool IsFedFromTop(BoardCoord from) const;

    std::vector<SimulatedBoardInfo> simulatedBoard;    // row by row
    std::array<int, static_cast<std::size_t>(TileColorType::Count)> colorTilesNumOnBoard{};
    int totalBoardPieces = 0, numTriggers = 0, numDroppers = 0;
};

}    // namespace game
