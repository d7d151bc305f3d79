#pragma once

namespace game {

// Stands beside a tile that may be swapped without making a match.
class ITileMovable {
public:
    virtual ~ITileMovable() = default;

    bool MoveWithNoMatch = false;
};

}    // namespace game
