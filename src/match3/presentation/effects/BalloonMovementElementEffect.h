#pragma once

#include "match3/presentation/effects/AbstractMovementEffect.h"

namespace game {

class Match3BoardPiece;

// The balloon rises to the top of its column, and takes the tile above it along: that one changes places with the
// uppermost.
class BalloonMovementElementEffect : public AbstractMovementEffect {
public:
    void Execute(Match3BoardElement* elementPosition, Callback onFinish) override;

    float secondsOfRise = 0.6f;

    static constexpr auto Fields() {
        return std::tuple_cat(AbstractEffect::Fields(),
                              std::tuple(Field("secondsOfRise", &BalloonMovementElementEffect::secondsOfRise)));
    }
};

}    // namespace game
