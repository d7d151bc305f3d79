#pragma once

#include "data/Engine.h"
#include "engine/base/Clock.h"
#include "engine/base/Process.h"
#include "engine/base/TypeName.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Templates.h"

#include <mutex>
#include <stdexcept>

namespace game {

// What all singletons of a process share, apart from their types.
std::string SimpleName(const std::type_info& type);
bool TwoScenesShareAName();

// The base of components of which a scene holds at most one, and which code anywhere reaches by their type. The one is
// found in the scene or made there on demand, and goes with it. Code that cleans up asks IsInstanceValid first.
template<class T> class Singleton : public Component {
public:
    static T* Instance() {
        auto& state = The<State>();
        std::scoped_lock lock(state.lock);
        if (state.disallowToCreate) {
            LogWarning("[Singleton] Instance '" + FullName(typeid(T)) +
                       "' already destroyed on application quit. Won't create again - returning null.");
            return nullptr;
        }
        if (state.instance) return state.instance.Get();
        auto name = SimpleName(typeid(T));
        if (TwoScenesShareAName()) {
            LogError("[Singleton] Possible singleton " + name +
                     " wrong using when quit scene and trying to access to destroyed Instance. Use IsInstanceValid "
                     "checking");
            return nullptr;
        }
        auto found = The<Scenes>().FindAll<T>();
        if (found.size() > 1) {
            LogError(std::to_string(found.size()));
            throw std::logic_error("[Singleton] " + name +
                                   "  Something went really wrong - there should never be more than 1 singleton! "
                                   "Reopenning the scene might fix it.");
        }
        state.instance = found.empty() ? &Make(name) : found.front();
        return state.instance.Get();
    }

    static bool IsInstanceValid() {
        auto& state = The<State>();
        std::scoped_lock lock(state.lock);
        if (state.disallowToCreate) return false;
        if (state.instance) return true;
        if (double now = The<Clock>().Now(); state.lastTimeExistenceCheck < now) {
            state.lastTimeExistenceCheck = now;
            state.exist = The<Scenes>().FindFirst<T>() != nullptr;
        }
        return state.exist;
    }

    static bool AppIsQuitting() {
        auto& state = The<State>();
        std::scoped_lock lock(state.lock);
        return state.disallowToCreate;
    }

    template<class M> static M* GetInstance() { return dynamic_cast<M*>(Instance()); }
    static void Preload() { Instance(); }

    // A class that overrides these has to call them too.
    void OnDestroy() override {
        auto& state = The<State>();
        std::scoped_lock lock(state.lock);
        state.instance = nullptr;
    }
    void OnQuit() override {
        OnBeforeApplicationQuit.Raise();
        auto& state = The<State>();
        std::scoped_lock lock(state.lock);
        state.disallowToCreate = true;
    }

    Event<> OnBeforeApplicationQuit;

private:
    struct State {
        std::recursive_mutex lock;    // a new instance's own hooks may ask for it
        Ref<T> instance;
        bool disallowToCreate = false;
        bool exist = false;
        double lastTimeExistenceCheck = -99999;
    };

    static T& Make(const std::string& name) {
        auto* pattern = The<Templates>().Find("Singletons/" + name);
        auto& object = pattern ? Copy(*pattern) : The<Scenes>().Add(name);
        object.name = name;
        return pattern ? object.Need<T>() : object.Add<T>();
    }
};

}    // namespace game
