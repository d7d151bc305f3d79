#pragma once

#include "match3/presentation/effects/WaveDestroyElementEffect.h"

namespace game {

// Clears the row or the column of its origin, on each side up to a tile that stops it.
class LineDestroyElementEffect : public WaveDestroyElementEffect {
public:
    bool destroyRow = true;    // or else the column

    static constexpr auto Fields() {
        return std::tuple_cat(WaveDestroyElementEffect::Fields(),
                              std::tuple(Field("destroyRow", &LineDestroyElementEffect::destroyRow)));
    }

protected:
    void CalculateAffectedElements() override;
};

}    // namespace game
