#pragma once

#include "match3/presentation/effects/AbstractDestroyElementEffect.h"

namespace game {

// Destroys its cells as a wave that spreads from the origin: those at the same distance go together. Tiles around them
// are pushed away when it also has neighbours.
class WaveDestroyElementEffect : public AbstractDestroyElementEffect {
public:
    float secondsOfShaking = 0;    // of the whole board, from the first cell on

    static constexpr auto Fields() {
        return std::tuple_cat(AbstractDestroyElementEffect::Fields(),
                              std::tuple(Field("secondsOfShaking", &WaveDestroyElementEffect::secondsOfShaking)));
    }

protected:
    void SortAffectedElements() override;
    void DestroyAffectedElements() override;
    Routine DestroyAffectedElementsDelayed() override;

private:
    int DistanceOf(const Match3BoardElement& element) const;
};

}    // namespace game
