#include "PossibleMatchesController.h"

#include "engine/base/Process.h"
#include "engine/base/Random.h"
#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/engine/matches/MatchesFinderByTiles.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"

namespace game {

static std::size_t TilesOf(const PossibleMatchData& move) { return move.match.tiles.size(); }

const std::vector<PossibleMatchData>& PossibleMatchesController::FindPossibleMatches() {
    matchesData.clear();
    auto* board = Match3BoardGameLogic::CurrentBoard();
    auto* finder =
        board ? dynamic_cast<MatchesFinderByTiles*>(Match3BoardGameLogic::Instance()->MatchesFinder.Get()) : nullptr;
    if (!finder) return matchesData;

    finder->FindPossibleMatches();
    board->ApplyActionToAll(
        [this](Match3BoardPiece& piece) {
            if (piece.boardPosition.Row < firstRowInReach) return;
            if (!piece.Tile() || piece.Tile()->matchesFromTile.empty()) return;
            auto& moves = piece.Tile()->matchesFromTile;
            matchesData.push_back(
                *std::ranges::max_element(moves | std::views::reverse, {}, TilesOf));    // the last of equals
        },
        true);
    return matchesData;
}

// ---- The choice of one

struct PossibleMatchesController::FirstMatchPonderator : MatchDataPonderator {
    const PossibleMatchData& GetBestMatch(const Moves& moves) const override { return moves.front(); }
};

struct PossibleMatchesController::RandomMatchPonderator : MatchDataPonderator {
    const PossibleMatchData& GetBestMatch(const Moves& moves) const override {
        return moves[The<Random>().Range(0, static_cast<int>(moves.size()))];
    }
};

struct PossibleMatchesController::BestMatchPonderator : MatchDataPonderator {
    const PossibleMatchData& GetBestMatch(const Moves& moves) const override {
        return *std::ranges::max_element(moves, {}, TilesOf);
    }
};

const PossibleMatchData*
PossibleMatchesController::GetPossibleMatchFromPonderator(const MatchDataPonderator& ponderator) {
    return HasPossibleMatches() ? &ponderator.GetBestMatch(matchesData) : nullptr;
}

const PossibleMatchData* PossibleMatchesController::GetFirstPossibleMatch() {
    return GetPossibleMatchFromPonderator(FirstMatchPonderator());
}

const PossibleMatchData* PossibleMatchesController::GetRandomPossibleMatch() {
    return GetPossibleMatchFromPonderator(RandomMatchPonderator());
}

const PossibleMatchData* PossibleMatchesController::GetBestPossibleMatch() {
    return GetPossibleMatchFromPonderator(BestMatchPonderator());
}

}    // namespace game
