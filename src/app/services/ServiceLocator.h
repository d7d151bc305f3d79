#pragma once

#include "data/Engine.h"
#include "engine/base/Process.h"
#include "engine/base/TypeName.h"

#include <stdexcept>
#include <typeindex>
#include <unordered_map>

namespace game {

// Where everything asks for the game's services, and for its models, by their type. The first registration of a type
// stays for the whole run.
class ServiceLocator {
public:
    static ServiceLocator& Instance() { return The<ServiceLocator>(); }

    template<class T> void RegisterService(T* service) { RegisterService(typeid(T), dynamic_cast<Object*>(service)); }
    void RegisterService(std::type_index type, Object* service) { services.try_emplace(type, service); }
    template<class T> T* GetService() const {
        auto found = services.find(typeid(T));
        if (found == services.end()) throw std::runtime_error("Service " + FullName(typeid(T)) + " not found");
        return Cast<T>(found->second);
    }
    template<class T> bool ExistsService() const { return Has(services, typeid(T)); }
    template<class T> void UnregisterService() { services.erase(typeid(T)); }

    template<class T> void RegisterModel(T* model) { models.try_emplace(typeid(T), model); }
    template<class T> T* GetModel() const {
        auto found = models.find(typeid(T));
        if (found != models.end()) return Cast<T>(found->second);
        LogError("Model " + FullName(typeid(T)) + " not found");
        return nullptr;
    }
    template<class T> bool ExistsModel() const { return Has(models, typeid(T)); }

private:
    using Entries = std::unordered_map<std::type_index, Object*>;
    static bool Has(const Entries& entries, std::type_index type) {
        auto found = entries.find(type);
        return found != entries.end() && found->second;
    }
    template<class T> static T* Cast(Object* found) { return found ? &dynamic_cast<T&>(*found) : nullptr; }

    Entries services, models;
};

// The short way to a service that has to be there.
template<class T> T& Service() {
    if (T* service = ServiceLocator::Instance().GetService<T>()) return *service;
    ThrowNothingThere();
}

// Null when it isn't there, as while the game starts.
template<class T> T* FindService() {
    auto& locator = ServiceLocator::Instance();
    return locator.ExistsService<T>() ? locator.GetService<T>() : nullptr;
}

}    // namespace game
