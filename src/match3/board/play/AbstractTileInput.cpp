#include "AbstractTileInput.h"

#include "engine/base/Strings.h"
#include "engine/scene/Layers.h"

namespace game {

void AbstractTileInput::DisableInput() {
    ++inputDisableLock;
    Host().Active(false);
}

void AbstractTileInput::EnableInput() {
    inputDisableLock = std::max(0, inputDisableLock - 1);
    if (inputDisableLock == 0) Host().Active(true);
}

// Empty for a layer number that has no name.
static std::string_view NameOfLayer(int layer) {
    try {
        return The<Layers>().Name(layer);
    } catch (const std::out_of_range&) { return {}; }
}

void AbstractTileInput::SetInputCollisionLayers(int layer, bool enable) {
    LogInfo(Format("Layer: {0} - Enable: {1}", NameOfLayer(layer), enable ? "True" : "False"));
    auto& mask = Host().Need<ScreenRaycaster>().ignoreMask;
    unsigned bit = 1u << (static_cast<unsigned>(layer) % 32);
    if (enable) mask &= ~bit;
    else mask |= bit;
    LogInfo(Format("{0}. {1}", enable ? 1 : 2, mask));
}

void AbstractTileInput::OnEnable() {
    gestures += Host().Need<DragRecognizer>().OnGesture.Subscribe(this, &AbstractTileInput::OnDragGesture);
    gestures += Host().Need<TapRecognizer>().OnGesture.Subscribe(this, &AbstractTileInput::OnTapGesture);
}

}    // namespace game
