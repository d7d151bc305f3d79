#pragma once

#include "data/BaseSet.h"
#include "data/BoardTypes.h"
#include "engine/scene/Component.h"
#include "match3/board/BoardCoordRef.h"
#include "match3/board/BoardPieceType.h"
#include "match3/board/TileColorType.h"
#include "match3/board/TileList.h"

#include <map>

namespace game {

class AbstractWinCondition;
class Match3BoardElement;

// One way to choose what a homing special flies to. It may name one of the free cells that it is given, the tile of
// one, or whatever else it finds on the board. Each rule stands on an object of its own.
class AbstractObjectiveDestroyerRule : public Component {
public:
    using Pieces = std::vector<Match3BoardPiece*>;

    virtual void Init() {}     // when the first board is shown
    virtual void Clean() {}    // when its object goes
    virtual bool IsRuleMet(const Pieces& /*elements*/) { return true; }
    virtual Match3BoardElement* GetTargetBoardElement(const Pieces& elements) = 0;    // null: the next rule is asked
    virtual bool IsRuleFinished();                                                    // it is never asked again

    Ref<AbstractWinCondition> associatedWinCondition;    // the goal that it serves, if any

    void OnDestroy() override { Clean(); }
};

// Aims at cells of one kind.
class BoardPieceObjectiveDestroyerRule : public AbstractObjectiveDestroyerRule {
public:
    bool IsRuleMet(const Pieces& elements) override;
    Match3BoardElement* GetTargetBoardElement(const Pieces& elements) override;

    BoardPieceType boardPieceType = BoardPieceType::DEFAULT;

protected:
    virtual bool IsValidBoardPiece(const Match3BoardPiece& piece) const;
};

// Aims at tiles of one kind and colour.
class TileObjectiveDestroyerRule : public AbstractObjectiveDestroyerRule {
public:
    bool IsRuleMet(const Pieces& elements) override;
    Match3BoardElement* GetTargetBoardElement(const Pieces& elements) override;

    game::TileType tileType = game::TileType::NORMAL;
    TileColorType tileColor = TileColorType::None;

protected:
    virtual bool IsValidTile(const DefaultTile* tile) const;    // null isn't

    static bool CanBeAdded(const Match3BoardPiece& piece);    // nobody has claimed its tile yet

    // Whether the board still wants such tiles to be destroyed.
    static bool CheckIfWinConditionNotCompleted(game::TileType type, TileColorType color);
};

// Aims at what keeps the tiles of this kind from falling out of the board.
class DropTileObjectiveDestroyerRule : public TileObjectiveDestroyerRule {
public:
    bool IsRuleMet(const Pieces&) override { return true; }
    Match3BoardElement* GetTargetBoardElement(const Pieces& elements) override;
};

// Aims at the tiles that lie in the listed places when the board is shown, the smallest priority number first.
class CustomTilesObjectiveDestroyerRule : public AbstractObjectiveDestroyerRule {
public:
    void Init() override;
    Match3BoardElement* GetTargetBoardElement(const Pieces& elements) override;
    bool IsRuleFinished() override { return TopGroup().empty(); }
    void Clean() override { targetTilesByPriority.clear(); }
    TileList GetAllTargetTiles() const;    // that are left, group after group

    std::vector<BoardCoordRefPriority> boardCoordsTiles;

private:
    const TileList& TopGroup();    // the tiles left with the smallest number

    std::map<int, TileList> targetTilesByPriority;
};

class RandomObjectiveDestroyerRule : public AbstractObjectiveDestroyerRule {
public:
    Match3BoardElement* GetTargetBoardElement(const Pieces& elements) override;
    bool IsRuleFinished() override { return false; }
};

// The templates of the rules that a controller may add. Null when there is none.
class ObjectiveDestroyerRuleSet : public BaseSet {
public:
    TileObjectiveDestroyerRule* GetTileRule(TileType type) const;
    BoardPieceObjectiveDestroyerRule* GetBoardPieceRule(BoardPieceType type) const;
};

}    // namespace game
