#pragma once

namespace game {

// Stands beside the view of a cell that can show itself as the target of a special tile.
class IObjectiveTurner {
public:
    virtual ~IObjectiveTurner() = default;
    virtual void TurnOnObjective() = 0;
};

}    // namespace game
