#pragma once

#include "app/services/Singleton.h"
#include "engine/input/Recognizers.h"

namespace game {

// Takes the player's touches on the board. It listens while its object is active, which also holds the recognizers and
// the raycaster that tells what lies under a finger.
class AbstractTileInput : public Singleton<AbstractTileInput> {
public:
    static inline Event<const TapGesture&> OnTapGestureRecognized;    // after the tap has reached a tile
    static inline Event<> OnGestureRecognized;

    static constexpr std::string_view NameLayerTile = "BoardTile", NameLayerBoard = "BoardPiece";

    // Each DisableInput needs an EnableInput. Surplus EnableInputs don't count.
    void DisableInput();
    void EnableInput();

    // Whether touches hit what lies on this layer, or pass through it.
    void SetInputCollisionLayers(int layer, bool enable);

    void OnCreate() override { Preload(); }    // so that Instance() finds it also while it is switched off
    void OnEnable() override;
    void OnDisable() override { gestures.Disconnect(); }

protected:
    virtual void OnDragGesture(const DragGesture&) {}
    virtual void OnTapGesture(const TapGesture&) {}

private:
    int inputDisableLock = 0;
    Connections gestures;
};

}    // namespace game
