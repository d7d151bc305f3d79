#pragma once

#include "match3/board/tiles/DefaultTile.h"

namespace game {

// A tile under layers, which hits take off one by one: its health counts them, and the tile inside.
class LayeredTile : public DefaultTile {
public:
    static inline Event<LayeredTile&, int> OnTileLayerDestroyed;    // with so much health left

    // Called after each hit: frees the tile inside when only that is left, here by going on as a plain tile itself.
    virtual void RestoreTileState();

protected:
    void EndHit(Callback onFinishHit) override;
    void NotifyLayerDestroyed() { OnTileLayerDestroyed.Raise(*this, health); }
};

}    // namespace game
