#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace engine {

// The names and numbers of an enumeration, which need no list of their own:
//
//     NameOf(TileType::NORMAL)           "NORMAL"; an unknown number has no name
//     ValueOf<TileType>("NORMAL")        or nothing
//     EnumerationOf<TileType>()          all of them
//
// It has to be an enum class. Enumerators between -1 and 126 are seen, and of two with the same number only one.
class Enumeration {
public:
    struct Enumerator {
        std::string name;
        int number;
    };

    // Reads the names from the text in which the compiler spells the values from 0 to 126 and then -1.
    explicit Enumeration(std::string_view spelled);

    std::string_view Name(int number) const;
    std::optional<int> Number(std::string_view name) const;

    // In the order of their numbers taken as unsigned, so a negative one is last. The first is the default value.
    std::vector<Enumerator> enumerators;
};

template<auto... values> std::string_view SpellValues() { return __PRETTY_FUNCTION__; }
template<class E, int... numbers> std::string_view SpellEnumeration(std::integer_sequence<int, numbers...>) {
    return SpellValues<static_cast<E>(numbers)..., static_cast<E>(-1)>();
}

template<class E> requires std::is_enum_v<E> const Enumeration& EnumerationOf() {
    static const Enumeration enumeration(SpellEnumeration<E>(std::make_integer_sequence<int, 127>()));
    return enumeration;
}

template<class E> requires std::is_enum_v<E> std::string_view NameOf(E value) {
    return EnumerationOf<E>().Name(static_cast<int>(value));
}

template<class E> requires std::is_enum_v<E> std::optional<E> ValueOf(std::string_view name) {
    auto number = EnumerationOf<E>().Number(name);
    return number ? std::optional(static_cast<E>(*number)) : std::nullopt;
}

}    // namespace engine
