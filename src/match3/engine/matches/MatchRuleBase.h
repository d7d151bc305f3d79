#pragma once

#include "data/Engine.h"
#include "engine/scene/Component.h"
#include "match3/board/BoardCoord.h"
#include "match3/board/TileList.h"

#include <string>

namespace game {

class BaseSet;

// A tile in a search, and where it is searched: a possible move tries it beside its own cell.
struct PlacedTile {
    DefaultTile* tile;
    BoardCoord place;
    bool operator==(const PlacedTile&) const = default;
};

// Tiles that line up around the first of them.
using Batch = std::vector<PlacedTile>;
Batch PlacesOf(const TileList& tiles);    // those that still stand in a cell

// A shape that the matches finder can recognise, and what becomes of the tiles that form it. The rules stand on child
// objects of the finder.
class MatchRuleBase : public Component {
public:
    static inline Event<MatchRuleBase&, const TileList&> OnMatchRuleRaised;

    virtual bool CheckRuleEnabled() const { return Active; }

    // Whether the two, which can be matched, may stand in one match. No rule joins tiles of different colours.
    virtual bool IsMatchWith(const DefaultTile& tileA, const DefaultTile& tileB) const;

    // Whether the tiles form the shape. If so, the batch may be cut down to those that do.
    virtual bool IsRuleCompleted(Batch& batch) const;
    virtual bool RuleCompletedWithBalloons(Batch& batch) const;

    virtual void RaiseMatchActions(const TileList& tileList, bool destroy);
    virtual void InitWith(const MatchRuleBase* other);    // takes over the settings and the child objects

    static bool ContainsDestructibleTiles(const Batch& batch);    // specials
    static bool ContainsBalloonTiles(const Batch& batch);

    bool Active = true;
    int MinTiles = 3;
    std::string matchSound;
    BaseSet* MatchRulesSet = nullptr;

protected:
    bool HasEnoughTiles(const Batch& batch) const { return static_cast<int>(batch.size()) >= MinTiles; }
    void DestroyTiles(const TileList& tiles, bool useEffect);    // those that aren't being destroyed yet
};

}    // namespace game
