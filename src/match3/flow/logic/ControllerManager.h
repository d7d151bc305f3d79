#pragma once

#include "app/services/Singleton.h"
#include "match3/flow/logic/AbstractController.h"

#include <vector>

namespace game {

// The controllers of a level, in the order in which they are initialised and found.
class ControllerManager : public Singleton<ControllerManager> {
public:
    void LoadControllers();    // those that aren't initialised yet

    // The first one of that class, or null.
    template<class T> T* GetController() const {
        for (auto& controller : controllers)
            if (T* found = dynamic_cast<T*>(controller.Get())) return found;
        return nullptr;
    }

    std::vector<Ref<AbstractController>> controllers;
};

// Finds a controller from anywhere; null also where there is no level.
template<class T> T* FindController() {
    return ControllerManager::IsInstanceValid() ? ControllerManager::Instance()->GetController<T>() : nullptr;
}

}    // namespace game
