#pragma once

namespace game {

// Stands beside a tile that may stop the sweep of a line effect.
class ITileBlocker {
public:
    virtual ~ITileBlocker() = default;

    bool BlockTriggers = false;
};

}    // namespace game
