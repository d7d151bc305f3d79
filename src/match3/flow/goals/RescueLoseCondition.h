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

    // Listed as members of this class, whose own record holds them, to keep them out of the extra parameters.
    static Members Fields(auto list) {
        using T = RescueLoseCondition;
        return list(Field<T, float>("MaxMoves", &T::MaxMoves), Field<T, bool>("CheckMoves", &T::CheckMoves));
    }

protected:
    void RunOut() override { RaiseOnLoseChecked(); }
};

}    // namespace game
