#pragma once

#include "engine/base/Log.h"
#include "match3/board/BoardStart.h"
#include "match3/board/Match3BoardPiece.h"

namespace game {

// The game's ordinary cell.
class BH_Match3BoardPiece : public Match3BoardPiece {
public:
    void OnCreate() override {
        Match3BoardPiece::OnCreate();
        start.Await(*this);
    }

protected:
    void LogIncoherence() const override { LogWarning("[BH_Match3BoardPiece] Tile boardPiece incoherence"); }

private:
    BoardStart start;
};

}    // namespace game
