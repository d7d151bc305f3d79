#pragma once

#include "engine/base/Record.h"
#include "match3/flow/goals/AbstractLoseCondition.h"

namespace game {

// What the limits that count moves have in common.
class CountedMoves : public AbstractLoseCondition {
public:
    void InitComponent() override { MovesLeft = static_cast<int>(MaxMoves); }
    bool Check() override { return CheckMoves && MovesLeft <= 0; }
    void NewMove() override;
    std::string GetLoseCondTypeDescription() override;
    int GetLoseCondLeft() override { return MovesLeft; }
    void UpdateCondition(int moves) override;
    void DoWin() override { Pause(true); }
    void InitWith(const AbstractLoseCondition* other) override;

    float MaxMoves = 3;
    bool CheckMoves = true;    // else they never run out
    int MovesLeft = 0;

protected:
    virtual void RunOut() = 0;    // called after each move that leaves none
};

// A number of moves. What the last one sets off still counts.
class MoveLoseCondition : public CountedMoves {
public:
    static Members Fields(auto list) {
        return list(Field("MaxMoves", &MoveLoseCondition::MaxMoves),
                    Field("CheckMoves", &MoveLoseCondition::CheckMoves),
                    Field("MovesLeft", &MoveLoseCondition::MovesLeft));
    }

protected:
    void RunOut() override;

private:
    Routine ReportWhenStable();

    RoutineHandle reporting;
};

}    // namespace game
