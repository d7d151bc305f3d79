#pragma once

#include "data/BoardTypes.h"
#include "data/Engine.h"
#include "engine/scene/Component.h"

#include <vector>

namespace game {

enum class BlockerType { BOTHSIDES, ONESIDE, NONE };

// The picture of one wall of a cell, on the side that BlockedMoveDirection names.
class BlockerView : public Component {
public:
    void SetPosition();

    TileMoveDirection BlockedMoveDirection{};
};

// The walls of a cell. No swap passes them.
class Blocker : public Component {
public:
    void Init();    // from the four flags
    bool HasWalls() const { return blockerRight || blockerLeft || blockerUp || blockerDown; }

    void AddBlockedDirection(TileMoveDirection direction);
    void RemoveBlockedDirection(TileMoveDirection direction) { std::erase(blockedDirections, direction); }
    bool HasBlockedDirection(TileMoveDirection direction) const;
    const std::vector<TileMoveDirection>& BlockedDirections() const { return blockedDirections; }

    void ResetPositions();    // of the views

    BlockerType blockerType{};
    bool blockerRight = false, blockerLeft = false, blockerUp = false, blockerDown = false;
    std::vector<Ref<game::BlockerView>> BlockerView;    // one for each walled side

private:
    std::vector<TileMoveDirection> blockedDirections;
};

}    // namespace game
