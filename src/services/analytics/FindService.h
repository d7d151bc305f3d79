#pragma once

#include "app/services/ServiceLocator.h"

namespace game {

// Null while the game starts: its first steps are reported before there are other services.
template<class T> T* FindService() {
    auto& services = ServiceLocator::Instance();
    return services.ExistsService<T>() ? services.GetService<T>() : nullptr;
}

}    // namespace game
