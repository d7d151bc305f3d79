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

protected:
    void RunOut() override { RaiseOnLoseChecked(); }
};

}    // namespace game
