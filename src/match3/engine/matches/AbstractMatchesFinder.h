#pragma once

#include "data/Engine.h"
#include "engine/scene/Component.h"
#include "match3/board/BoardCoord.h"
#include "match3/engine/matches/MatchData.h"

#include <array>

namespace game {

class BaseSet;
class BoardData;

// Turns the state of the board into matches, and has them destroyed on request. The matches of the last search stay in
// its list until then.
class AbstractMatchesFinder : public Component {
public:
    virtual void Init() {}    // when the swap service binds to it

    // Searches the whole board anew. Tells whether there is any match.
    virtual bool FindMatches(bool enableSpecials) = 0;

    // Adds the matches around these tiles to the list, which may hold earlier ones, and returns it. A tile may be null.
    virtual const std::vector<MatchData>& FindMatchesFromTiles(const TileList& tiles, bool enableSpecials) = 0;
    virtual void ActivateSpecialRules(bool activate) = 0;

    bool HasFoundMatches() const { return !matchAdvancedData.empty(); }
    void DestroyAllMatches(bool considerCombinationOfTriggers);
    bool SameLastMatches() const;    // the last three destroyed ones lay in the same cells

    MatchRuleBase* GetBestRuleOfMatches(const std::vector<MatchData>& matchesData) const;    // null without matches
    int MinTiles() const;                                                                    // of a plain match
    bool CombosEnabled() const { return combosEnabled; }    // matches may make specials on this board

    std::vector<Ref<MatchRuleBase>> rules;    // the first one goes before all others
    std::vector<MatchData> matchAdvancedData;
    Ref<BoardData> boardData;    // the one searched last
    BaseSet* matchRulesSet = nullptr;

protected:
    bool combosEnabled = false;    // as the level had it at the last search
    MatchRuleBase* BetterRule(MatchRuleBase* one, MatchRuleBase* other) const;    // either may be null

private:
    void Register(const MatchData& match);

    std::array<std::vector<BoardCoord>, 3> lastMatches;    // a ring
    std::size_t indexLastMatches = 0;
};

}    // namespace game
