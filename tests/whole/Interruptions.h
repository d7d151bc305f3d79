#pragma once

#include "tests/whole/Regular.h"

namespace game {

// Keeps what a kill would have left on the player's devices in the midst of their deals: how these were before it, and
// after each file that the game wrote until the next touch. The first deal of each kind is kept.
class Interruptions {
public:
    explicit Interruptions(Regular& player);

    // Starts the game from each of these moments. A deal must have been made then, or not: what the player has belongs to
    // the deal's beginning or to its end. Tells of those that a kill leaves in halves. No other game may run meanwhile.
    std::set<std::string> FindHalves() const;

private:
    struct Deal {
        std::string name, device;
        DateTime when;
        int gestures;    // before it
        std::vector<std::unique_ptr<TemporaryFolder>> moments;
    };

    void Begin(std::string_view name);
    void KeepMoment();
    static std::string BelongingsAfter(const Deal& deal, const TemporaryFolder& moment);

    Regular& player;
    std::vector<Deal> deals;
    Connections connections;
};

}    // namespace game
