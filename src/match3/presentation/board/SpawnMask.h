#pragma once

#include "data/Engine.h"
#include "engine/scene/Component.h"

namespace game {

class DefaultTile;

// Lies above a cell where tiles enter the board. They are out of sight there, and appear on their way in.
class SpawnMask : public Component {
public:
    void OnEnable() override;
    void OnDisable() override { arrivals.Disconnect(); }

private:
    Routine Reveal(Ref<DefaultTile> tile);

    Connection arrivals;
};

}    // namespace game
