#pragma once

#include "engine/scene/SceneObject.h"

#include <memory>
#include <vector>

namespace engine {

// Calls the hooks of all working components, in the order in which they began to work, and buries what was destroyed.
class Steps {
public:
    Steps();
    ~Steps();

    // Tell all working components what happens to the whole game.
    void TellFocus(bool gained);
    void TellQuit();

    RoutineRunner routines;

private:
    friend class Component;
    friend class SceneObject;
    struct Leaving {
        Ref<SceneObject> object;
        Ref<Component> component;    // leaves alone, without its object, when `object` is null
        double due;
    };

    void Add(Component& component);
    void Remove(Component& component);
    template<class Call> void ForEach(Call call);
    void Start();
    void Frame();
    void Physics();
    void Late();
    void Removals();

    std::vector<Component*> working;    // with gaps until the end of the frame
    std::vector<Ref<Component>> starting;
    std::vector<Leaving> leaving;
    std::vector<std::unique_ptr<SceneObject>> goneObjects;    // their code may still be running
    std::vector<std::unique_ptr<Component>> goneComponents;
    double physicsTime = 0;
    Connections connections;
};

}    // namespace engine
