#include "HeldElements.h"

#include "match3/board/Match3BoardElement.h"
#include "match3/engine/matches/LockChecker.h"

namespace game {

void HeldElements::Claim(Match3BoardElement& element, Component& claimant, bool force) {
    owner = &claimant;
    if (element.Retain(&claimant, force)) claimed.emplace_back(&element);
}

void HeldElements::Lock(Match3BoardElement& element) {
    element.Lock();
    locked.emplace_back(&element);
}

bool HeldElements::HasClaimed(const Match3BoardElement& element) const {
    return std::ranges::any_of(claimed, [&](auto& each) { return each.Get() == &element; });
}

void HeldElements::Release(Match3BoardElement& element) {
    if (std::erase(claimed, Ref(&element)) > 0 && element.owner == owner) element.Release();
}

void HeldElements::ReleaseAll() {
    for (auto& element : std::exchange(claimed, {}))
        if (element && element->owner == owner) element->Release();
}

// A tile sheds its lock by itself when it is destroyed.
void HeldElements::UnlockAll() {
    for (auto& element : std::exchange(locked, {}))
        if (element && element->IsLocked() && LockChecker::IsInstanceValid()) element->Unlock();
}

}    // namespace game
