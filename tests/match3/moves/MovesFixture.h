#pragma once

#include "match3/engine/board/BoardShuffleController.h"
#include "match3/engine/board/PossibleMatchesController.h"
#include "match3/engine/matches/MatchesUndoer.h"
#include "tests/match3/play/PlayFixture.h"

namespace game {

// A level that knows its possible moves, and reshuffles when there are none.
struct MovesFixture : PlayFixture {
    MovesFixture() {
        AddFinder();
        logic->MatchesFinder = game.FindBelow<AbstractMatchesFinder>();
        logic->MatchesUndoer = &undoer;
        BoardShuffleController::MovesDone = 1;
        AddController(moves);
    }

    void AddController(AbstractController& controller) {
        ControllerManager::Instance()->controllers.emplace_back(&controller);
        ControllerManager::Instance()->LoadControllers();
    }

    static constexpr std::string_view moveless = "RGBY / BYRG / RGBY / BYRG";

    MatchesUndoer& undoer = game.Add<MatchesUndoer>();
    PossibleMatchesController& moves = game.Add<PossibleMatchesController>();
};

}    // namespace game
