#include "data/BaseSet.h"

#include "engine/base/TypeName.h"

namespace game {

// The class of an object's first component, without its namespace.
static std::string FirstClass(const SceneObject& object) {
    if (object.Components().empty()) return {};
    const Component& first = *object.Components().front();
    auto name = FullName(typeid(first));
    return name.substr(name.rfind('.') + 1);
}

// Older level files know a template by its former name.
std::string_view BaseSet::CurrentId(std::string_view id) {
    return id == "BH_RemoveBorderLayerCondition" ? "BH_RemoveBorderLayerWinCondition" : id;
}

SceneObject* BaseSet::GetPrefab(std::string_view name) const {
    for (SceneObject* prefab : prefabs)
        if (prefab && prefab->name == name) return prefab;
    return nullptr;
}

SceneObject* BaseSet::GetPrefabById(std::string_view id) const {
    for (SceneObject* prefab : prefabs)
        if (prefab && GetPrefabId(*prefab) == CurrentId(id)) return prefab;
    return nullptr;
}

std::string BaseSet::GetPrefabId(const SceneObject& object) const {
    if (GetPrefab(object.name)) return object.name;
    auto name = FirstClass(object);
    for (SceneObject* prefab : prefabs)
        if (prefab && !name.empty() && FirstClass(*prefab) == name) return name;
    return {};
}

}    // namespace game
