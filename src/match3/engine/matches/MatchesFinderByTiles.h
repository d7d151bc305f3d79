#pragma once

#include "data/BoardTypes.h"
#include "match3/engine/matches/AbstractMatchesFinder.h"
#include "match3/engine/matches/MatchRuleBase.h"

#include <optional>

namespace game {

class Match3BoardPiece;

// Searches around one tile after the other: first the tiles of its colour that follow each other in its row and column,
// then each square that it is a corner of. Every such batch goes to the first rule whose shape it forms.
class MatchesFinderByTiles : public AbstractMatchesFinder {
public:
    bool FindMatches(bool enableSpecials) override;
    const std::vector<MatchData>& FindMatchesFromTiles(const TileList& tiles, bool enableSpecials) override;
    void ActivateSpecialRules(bool activate) override;

    // Leaves with each tile in play the swaps by which it would match.
    void FindPossibleMatches();

private:
    void ReadBoard();
    void EnableCombinedSpecials(bool enable);
    void AddMatch(std::optional<MatchData> match);
    void MergeOverlappingMatches();

    // Around one tile. All that is found there is one match.
    std::optional<MatchData> FindMatchesFromTile(BoardCoord place);
    void GatherLines(BoardCoord place);
    bool GatherSquare(BoardCoord place, BoardCoord opposite);
    void TestBatch(std::optional<MatchData>& match);
    bool LinesUp(const DefaultTile& tile, const DefaultTile* next) const;

    void FindMovesOf(DefaultTile& tile, const Match3BoardPiece& piece);
    std::optional<MatchData> FindMatchOfMove(BoardCoord from, BoardCoord to);

    bool IsInside(BoardCoord place) const;
    DefaultTile* TileAt(BoardCoord place) const { return IsInside(place) ? grid[Index(place)] : nullptr; }
    std::size_t Index(BoardCoord place) const { return static_cast<std::size_t>(place.Row * columns + place.Col); }

    std::vector<DefaultTile*> grid;    // what can be matched, as the search sees the board
    int rows = 0, columns = 0;
    Batch batch;
};

}    // namespace game
