#pragma once

#include "match3/flow/logic/AbstractController.h"

#include <vector>

namespace game {

class BoardData;
class DefaultTile;
class Move;

// Moves all tiles once a frame: the bottom row first, and each row from the right, so that those below have made room
// before the ones above decide.
class MoveController : public AbstractController {
public:
    void InitializeController() override;
    void Clean() override;
    void RemoveMove(const Move& move);

    bool isEnabled = true;

    void OnFrame() override;

private:
    void AddMovesOfBoard();
    void AddMove(DefaultTile& tile);
    void SortMoves();

    std::vector<Ref<Move>> moves;
    bool hasNewMove = false;    // since they were sorted
};

}    // namespace game
