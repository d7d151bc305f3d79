#pragma once

#include <functional>

namespace game {

// How a sign-in provider answers. Who isn't interested in an outcome passes an empty one.
using LoginCallback = std::function<void()>;

inline void CallIfSet(const LoginCallback& callback) {
    if (callback) callback();
}

}    // namespace game
