#pragma once

#include "app/services/Singleton.h"
#include "engine/input/Recognizers.h"

namespace game {

// Takes the player's touches on the board. It listens while its object is active.
class AbstractTileInput : public Singleton<AbstractTileInput> {
public:
    static inline Event<const TapGesture&> OnTapGestureRecognized;    // after the tap has reached a tile
    static inline Event<> OnGestureRecognized;

    static constexpr std::string_view NameLayerTile = "BoardTile", NameLayerBoard = "BoardPiece";

    // Each DisableInput needs an EnableInput; more of those don't count.
    void DisableInput() {
        ++inputDisableLock;
        Host().Active(false);
    }
    void EnableInput() {
        inputDisableLock = std::max(0, inputDisableLock - 1);
        if (inputDisableLock == 0) Host().Active(true);
    }

    // Whether touches hit what lies on this layer, or pass through it.
    void SetInputCollisionLayers(int layer, bool enable) {
        auto& mask = Host().Need<ScreenRaycaster>().ignoreMask;
        if (enable) mask &= ~(1u << layer);
        else mask |= 1u << layer;
    }

protected:
    virtual void OnDragGesture(const DragGesture&) {}
    virtual void OnTapGesture(const TapGesture&) {}

private:
    int inputDisableLock = 0;
};

}    // namespace game
