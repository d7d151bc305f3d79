#pragma once

#include <algorithm>
#include <functional>
#include <vector>

namespace game {

// Keeps those that are wanted, unless that would leave none.
template<class T> void Prefer(std::vector<T>& candidates, auto isWanted) {
    if (std::ranges::any_of(candidates, isWanted)) std::erase_if(candidates, std::not_fn(isWanted));
}

}    // namespace game
