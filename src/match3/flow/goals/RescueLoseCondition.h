#pragma once

#include "engine/base/Log.h"
#include "match3/flow/goals/MoveLoseCondition.h"

namespace game {

// A number of moves whose end doesn't wait for the board to settle.
class RescueLoseCondition : public CountedMoves {
public:
    void DoWin() override {
        CountedMoves::DoWin();
        LogInfo("[RescueLoseCondition] Win!!");
    }

    // Listed as members of this class: a level's file keeps them in this limit's own record, so they mustn't stand
    // among the extra parameters as well.
    static Members Fields(auto list) {
        using T = RescueLoseCondition;
        return list(Field<T, float>("MaxMoves", &T::MaxMoves), Field<T, bool>("CheckMoves", &T::CheckMoves));
    }

protected:
    void RunOut() override { RaiseOnLoseChecked(); }
};

}    // namespace game
