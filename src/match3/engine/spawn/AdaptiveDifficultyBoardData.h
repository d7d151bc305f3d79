#pragma once

#include "app/Engine.h"
#include "match3/board/TileColorType.h"

#include <map>

namespace game {

class BoardData;

// The statistics of one board, shared by its spawners.
class AdaptiveDifficultyBoardData {
public:
    explicit AdaptiveDifficultyBoardData(BoardData& board) : boardData(board) {}
    void UnsubscribeFromMatch3Events() {}
    void AddColorGeneratedToAdaptiveSystem(TileColorType color) { ++colorTilesNumOnBoard[color]; }

    BoardData& boardData;

private:
    std::map<TileColorType, unsigned> colorTilesNumOnBoard;
};

}    // namespace game
