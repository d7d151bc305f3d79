#pragma once

#include "match3/board/TileColorType.h"
#include "match3/presentation/effects/AbstractDestroyElementEffect.h"

namespace game {

// Clears all plain tiles of one colour.
class DestroyByColorElementEffect : public AbstractDestroyElementEffect {
public:
    // Call before Execute. With `random` it takes a colour that no other effect clears, or None, which clears nothing.
    virtual void SetDestroyColor(TileColorType color, bool random);

    TileColorType destroyColor = TileColorType::None;
    bool randomColor = true;

protected:
    void CalculateAffectedElements() override;
};

}    // namespace game
