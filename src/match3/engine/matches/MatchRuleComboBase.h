#pragma once

#include "match3/engine/matches/MatchRuleBase.h"

namespace game {

// The base of the rules that turn a match into a special tile. A special that such a rule owns may be destroyed by
// anybody.
class MatchRuleComboBase : public MatchRuleBase {
public:
    static inline Event<MatchRuleBase&> OnMatchComboCreated;
    static inline Event<DefaultTile&> OnMatchComboAttached;

    virtual DefaultTile* GetTileForCombo(const TileList& tileList) = 0;
};

}    // namespace game
