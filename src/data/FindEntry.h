#pragma once

#include <algorithm>

namespace game {

// The first entry with that value, or null:    FindEntry(boosters, &BoosterInfo::boosterType, BoosterType::Disc)
template<class List, class Member, class Value>
auto FindEntry(List& list, Member member, const Value& value) -> decltype(&*list.begin()) {
    auto found = std::ranges::find(list, value, member);
    return found == list.end() ? nullptr : &*found;
}

}    // namespace game
