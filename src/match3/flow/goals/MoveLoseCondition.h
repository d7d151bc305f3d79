#pragma once

#include "engine/base/Record.h"
#include "match3/flow/goals/AbstractLoseCondition.h"

#include <algorithm>

namespace game {

// A number of moves.
class MoveLoseCondition : public AbstractLoseCondition {
public:
    void InitComponent() override { MovesLeft = static_cast<int>(MaxMoves); }
    bool Check() override { return CheckMoves && MovesLeft <= 0; }
    void NewMove() override {
        MovesLeft = std::max(MovesLeft - 1, 0);
        AbstractLoseCondition::NewMove();
        if (Check()) RaiseOnLoseChecked();
    }
    int GetLoseCondLeft() override { return MovesLeft; }

    float MaxMoves = 3;
    bool CheckMoves = true;
    int MovesLeft = 0;
    static constexpr auto Fields() {
        return std::tuple(Field("MaxMoves", &MoveLoseCondition::MaxMoves),
                          Field("CheckMoves", &MoveLoseCondition::CheckMoves),
                          Field("MovesLeft", &MoveLoseCondition::MovesLeft));
    }
};

}    // namespace game
