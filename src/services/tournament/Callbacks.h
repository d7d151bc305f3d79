#pragma once

#include <functional>

namespace game {

// Calls a kept callback, if there is one. It is copied, as it may ask again and so replace itself.
template<class... Arguments> void CallBack(std::function<void(Arguments...)> callback, Arguments... arguments) {
    if (callback) callback(arguments...);
}

}    // namespace game
