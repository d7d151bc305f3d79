#include "Sweeps.h"

#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"

namespace game {

sweeps::Elements sweeps::Outwards(const BoardData& board, BoardCoord centre, BoardCoord way, const Elements& cells) {
    Elements sorted;
    BoardCoord away;
    for (int distance = 1; distance < std::max(board.numRows, board.numColumns); ++distance) {
        away = away + way;
        for (auto at : {centre + away, centre - away}) {
            auto found = std::ranges::find(cells, at, [](auto& cell) { return cell->boardPosition; });
            if (found != cells.end()) sorted.push_back(*found);
        }
    }
    return sorted;
}

sweeps::Elements sweeps::InLineWith(const Match3BoardElement& cell, BoardCoord way, const Elements& cells) {
    Elements inLine;
    for (auto& other : cells) {
        if (!other) continue;
        auto away = other->boardPosition - cell.boardPosition;
        if ((way.Row == 0 ? away.Row : away.Col) == 0) inLine.push_back(other);
    }
    return inLine;
}

}    // namespace game
