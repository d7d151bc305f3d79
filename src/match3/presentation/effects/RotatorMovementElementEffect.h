#pragma once

#include "match3/presentation/effects/AbstractMovementEffect.h"

namespace game {

class Match3BoardPiece;

// Turns the tiles around its origin by one cell. Droppers and those that can't move stay, and the others
// pass over them.
class RotatorMovementElementEffect : public AbstractMovementEffect {
public:
    void Execute(Match3BoardElement* elementPosition, Callback onFinish) override;

    bool ClockWise = true;
    float secondsOfTurn = 0.25f;

    static constexpr auto Fields() {
        using E = RotatorMovementElementEffect;
        return std::tuple_cat(AbstractEffect::Fields(),
                              std::tuple(Field("ClockWise", &E::ClockWise), Field("secondsOfTurn", &E::secondsOfTurn)));
    }

private:
    void FindCells(const Match3BoardPiece& origin);
    void TurnTiles();
    Routine Turn();
};

}    // namespace game
