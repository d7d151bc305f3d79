#pragma once

#include "app/Engine.h"
#include "engine/scene/Component.h"
#include "match3/board/TileList.h"

#include <string>

namespace game {

// A shape that the matches finder can recognise, and what becomes of the tiles that form it.
class MatchRuleBase : public Component {
public:
    static inline Event<MatchRuleBase&, const TileList&> OnMatchRuleRaised;

    virtual void Init(bool /*forceInit*/) { initialized = true; }
    virtual bool CheckRuleEnabled() { return Active; }
    virtual bool IsMatchWith(const DefaultTile& tileA, const DefaultTile& tileB);

    // May cut the list down to the tiles that form the shape.
    virtual bool IsRuleCompleted(TileList& tilesList);
    virtual bool RuleCompletedWithBalloons(TileList& tilesList);

    virtual void RaiseMatchActions(const TileList& tileList, bool destroy);

    // Whether this is the rule of two specials that are swapped into each other.
    virtual bool CombinesTriggers() const { return false; }

    bool Active = true;
    int MinTiles = 3;
    std::string matchSound;
    bool initialized = false;
};

}    // namespace game
