#pragma once

#include "data/Engine.h"
#include "engine/base/Record.h"

namespace game {

// A text or a list that isn't written while it is empty: UnlessEmpty<std::string>.
template<class T> struct UnlessEmpty : T {
    using T::T;
    UnlessEmpty() = default;
    UnlessEmpty(T value) : T(std::move(value)) {}
};

}    // namespace game

namespace engine {

template<class T> struct Codec<game::UnlessEmpty<T>> {
    static Value Write(const game::UnlessEmpty<T>& from) { return from.empty() ? Value() : Codec<T>::Write(from); }
    static void Read(const Value& from, game::UnlessEmpty<T>& to, Problems& problems, const std::string& place) {
        Codec<T>::Read(from, to, problems, place);
    }
};

}    // namespace engine
