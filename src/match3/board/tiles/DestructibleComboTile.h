#pragma once

#include "match3/board/tiles/DefaultTile.h"

namespace game {

// The base of all special tiles: a tile is special exactly when it is one of these. It fires by being destroyed.
class DestructibleComboTile : public DefaultTile {
public:
    bool CanBeDestroyed(const Component* source) const override;    // by its owner alone, unless a match rule owns it
    bool CanBeMatched() const override { return DefaultTile::CanBeMatched() && tileMovedDueToUsersAction; }
    bool CanMoveAt(const Match3BoardPiece* target) const override;
    void RaiseEventTileTap() override;
    void RaiseEventSwitchSuccess(DefaultTile* other) override;

    bool CanExecuteEffect() const { return destroyOnTap && !isBeingDestroyed; }
    void DestroyOnTap() { DestroyTile(this); }
    void CheckTapTile() {
        if (CanExecuteEffect()) DestroyOnTap();
    }

    bool destroyOnTap = true;
    bool destroyOnlyBeingSourceOfInput = false;    // a swap fires it only when the player dragged it

    static Members Fields(auto list) {
        using T = DestructibleComboTile;
        return Extend<DefaultTile>(list, Field("destroyOnTap", &T::destroyOnTap),
                                   Field("destroyOnlyBeingSourceOfInput", &T::destroyOnlyBeingSourceOfInput));
    }
};

// Whether a tile that does something when it is swapped may be swapped into that cell.
bool CanSwitchTo(const DefaultTile& tile, const Match3BoardPiece* target);

}    // namespace game
