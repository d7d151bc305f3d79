#pragma once

#include "match3/board/tiles/DestructibleComboTile.h"

namespace game {

// Clears all tiles of one colour: that of the plain tile it is swapped with, or else the one that its effect chooses.
class DestroyTilesByColor : public DestructibleComboTile {
public:
    void RaiseEventSwitchSuccess(DefaultTile* other) override;

    TileColorType destroyColor = TileColorType::None;
    bool randomColor = true;

    static Members Fields(auto list) {
        using T = DestroyTilesByColor;
        return Extend<DestructibleComboTile>(list, Field("destroyColor", &T::destroyColor),
                                             Field("randomColor", &T::randomColor));
    }

protected:
    void PlayDestructionEffect(AbstractEffect& effect, Callback endCallback) override;
};

// The game's colour bomb. It stays on its cell until its effect and then its view have come to their end.
class BH_RainbowColorTile : public DestroyTilesByColor {
protected:
    void ElementDestroy(bool useEffect, Callback onFinishDestroy, bool forceCallOnFinishDestroy) override;

private:
    void FinishDestruction();
};

}    // namespace game
