#pragma once

#include "home/flow/shopping/Shopping.h"

namespace game {

// Works out which packs are on offer. Those that the player knows get an icon; the first new one opens its card, which
// leads back here.
class InitialPacksCheckState : public BaseHomeState {
public:
    void Enter(const Parameters& parameters) override;
};

// The card of one offer pack, until the player takes it or leaves it, or its time is up.
class ShowInitialPackState : public BaseBundleState {
public:
    enum class Params { InitialPack };

    void Enter(const Parameters& parameters) override;
};

}    // namespace game
