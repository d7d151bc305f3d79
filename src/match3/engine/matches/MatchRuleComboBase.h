#pragma once

#include "data/BoardTypes.h"
#include "match3/engine/matches/MatchRulePoints.h"

namespace game {

class AbstractMatchesFinder;
class BoardAnimations;
class Match3BoardPiece;

// The base of the rules that turn a match into a special tile: the tiles fly into one cell, where the special takes
// their place. A special that such a rule has claimed can still be destroyed by others.
class MatchRuleComboBase : public MatchRulePoints {
public:
    static inline Event<MatchRuleBase&> OnMatchComboCreated;    // it begins to make a special
    static inline Event<DefaultTile&> OnMatchComboAttached;     // the special stands in its cell

    // Whether matches may make specials. The level decides that, also during play; the rule's Active doesn't count.
    bool CheckRuleEnabled() const override;

    bool IsRuleCompleted(Batch& batch) const override;
    bool RuleCompletedWithBalloons(Batch& batch) const override;
    void RaiseMatchActions(const TileList& tileList, bool destroy) override;

    // The kind of special that these tiles make. NORMAL: none.
    virtual TileType GetTileForCombo(const TileList& tileList) const = 0;

    bool SpawnSpecialInmediate = false;    // and not after the animation
    bool WaitForCombineAnimWithTargetTiles = false;

    void OnCreate() override;

protected:
    // A special on its way into a cell.
    struct NewTile {
        Ref<Match3BoardPiece> piece;
        TileType type;
        Ref<DefaultTile> tile;
    };

    // Whether the tiles form the shape. There are enough of them, of whatever kind.
    virtual bool FormsShape(Batch& /*batch*/) const { return true; }

    // The cell of the special: that of a tile which the player moved, or else the default one. May be null.
    Match3BoardPiece* GetBoardPieceForAction(const TileList& tileList) const;
    virtual Match3BoardPiece* GetBoardPieceDefaultForAction(const TileList& tileList) const;
    virtual bool CanCreateNewPiece(const DefaultTile& tile) const;
    static Match3BoardPiece* GetLastMovedPiece(const TileList& tileList);
    static Match3BoardPiece* PieceForSpecial(const DefaultTile* tile);    // the tile's cell, if it can take a special
    static bool MakesRoom(const DefaultTile& tile);                       // it won't outlive the match
    static bool IsFree(const Match3BoardPiece* piece);

    Routine CombineAndSpawnSpecial(TileList tileList, std::vector<NewTile> specials, double secondsToSettle);
    double SecondsToCombine(const TileList& tileList) const;
    DefaultTile* SpawnNewTileIn(Match3BoardPiece& piece, TileType type) const;    // null when the level has none
    static BoardAnimations& Animations();

    Ref<AbstractMatchesFinder> finder;
};

}    // namespace game
