#pragma once

#include "data/Engine.h"
#include "engine/scene/Component.h"

#include <vector>

namespace game {

class Match3BoardElement;

// The claims and locks that somebody has won on cells and tiles. Exactly those are given back, at the latest when this
// object goes, as with a routine that is stopped halfway. A copy holds nothing.
class HeldElements {
public:
    HeldElements() = default;
    HeldElements(const HeldElements&) {}
    HeldElements& operator=(const HeldElements&) = delete;
    ~HeldElements() { GiveBackAll(); }

    void Claim(Match3BoardElement& element, Component& claimant, bool force = false);
    void Lock(Match3BoardElement& element);
    void Hold(Match3BoardElement& element, Component& claimant) {
        Lock(element);
        Claim(element, claimant);
    }

    // Whether this object has claimed the element. That stays true after a hit, which takes the element's owner away.
    bool HasClaimed(const Match3BoardElement& element) const;

    void Release(Match3BoardElement& element);
    void ReleaseAll();
    void UnlockAll();
    void GiveBackAll() {
        ReleaseAll();
        UnlockAll();
    }

private:
    Ref<Component> owner;
    std::vector<Ref<Match3BoardElement>> claimed, locked;
};

}    // namespace game
