#pragma once

#include "data/BoardTypes.h"
#include "match3/board/play/AbstractTileInput.h"

namespace game {

class DefaultTile;

// Lets the player swap tiles by dragging them and set off specials by tapping them. A drag acts as soon as the finger
// has left its place, and only once.
class TilePlayerInput : public AbstractTileInput {
public:
    // The larger of the horizontal and the vertical part decides; if they are equal, the horizontal one.
    static TileMoveDirection GetTileMoveDirection(Vector2 swipeTotalAmount);

    // May refuse a drag. The second tile isn't known yet.
    std::function<bool(DefaultTile*, DefaultTile*, TileMoveDirection)> InputFilter;

    bool switchEnabled = true;
    bool tapEnabled = true;

protected:
    void OnDragGesture(const DragGesture& drag) override;
    void OnTapGesture(const TapGesture& tap) override;
};

}    // namespace game
