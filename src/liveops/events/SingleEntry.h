#pragma once

#include <algorithm>
#include <stdexcept>
#include <string>

namespace game {

// The entry of a catalogue with that number, or null. Two of them are a mistake in the catalogue, and throw.
template<class List, class Member> auto* SingleEntry(const List& list, Member member, int number) {
    if (std::ranges::count(list, number, member) > 1)
        throw std::logic_error("A catalogue has several entries with the number " + std::to_string(number));
    auto found = std::ranges::find(list, number, member);
    return found == list.end() ? nullptr : &*found;
}

}    // namespace game
