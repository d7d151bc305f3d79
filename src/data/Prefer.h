#pragma once

#include <algorithm>
#include <functional>
#include <vector>

namespace game {

// Keeps only the wanted candidates, unless there are none.
template<class T> void Prefer(std::vector<T>& candidates, auto isWanted) {
    if (std::ranges::any_of(candidates, isWanted)) std::erase_if(candidates, std::not_fn(isWanted));
}

}    // namespace game
