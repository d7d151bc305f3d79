#pragma once

#include "data/Engine.h"
#include "engine/scene/Component.h"

namespace game {

// Marks the picture of a layer, such as a chain or ice, which is drawn above what it covers.
class TileLayer : public Component {};

}    // namespace game
