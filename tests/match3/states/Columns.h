#pragma once

#include "tests/match3/DrawnLevel.h"

namespace game {

// A level of five columns, parted by holes, that each hold one move: the top tile, dragged down, clears three of its
// colour. The first is red, which the goal wants three of. A fifth row may be drawn below them.
struct Columns : DrawnLevel {
    static constexpr const char* rows = "R#G#B#Y#G / B#Y#R#G#Y / R#G#B#Y#G / R#G#B#Y#G";

    explicit Columns(int moves = 10, const std::string& below = {})
        : board(Add(below.empty() ? rows : rows + (" / " + below))) {
        board.winCond = TileGoal(TileType::NORMAL, TileColorType::Red, 3);
        board.loseCond = Moves(moves);
    }

    static std::unique_ptr<AbstractLoseConditionSO> Time(float seconds) {
        auto limit = std::make_unique<TimeLoseConditionSO>();
        limit->id = "TimeLoseCondition";
        limit->maxTime = seconds;
        limit->notifyInterval = 1;
        return limit;
    }
    static std::unique_ptr<AbstractLoseConditionSO> Rescue(float moves) {
        auto limit = std::make_unique<RescueLoseConditionSO>();
        limit->id = "RescueLoseCondition";
        limit->maxMoves = moves;
        limit->checkMoves = true;
        return limit;
    }

    BoardDataSO& board;
};

}    // namespace game
