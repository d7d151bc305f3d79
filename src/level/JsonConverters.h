#pragma once

#include "data/Engine.h"
#include "engine/base/Types.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

// How members that refer to scene objects and components look in a document. Reading makes nothing: it fills the
// objects that the member refers to already, and does nothing where they don't fit.
namespace game {

// A scene object is a dictionary of those of its components whose classes files can name, each under a key like
// "$2$MosraFramework.Board.BoardData": its index among all components, and its class.
namespace GameObjectJsonConverter {

Value WriteJson(const SceneObject* object);
bool ReadJson(const Value& from, SceneObject* existing, Problems& problems, const std::string& place = {});

struct ComponentInfo {
    int index = -1;
    const Type* type = nullptr;
};
std::string GetComponentPropertyName(const Component& component, int index);
ComponentInfo GetComponentInfoFromPropertyName(std::string_view key);

}    // namespace GameObjectJsonConverter

// An empty list is written as nothing. A list is read only if the document has as many items as the member.
namespace GameObjectCollectionJsonConverter {
Value WriteJson(const std::vector<Ref<SceneObject>>& objects);
bool ReadJson(const Value& from, const std::vector<Ref<SceneObject>>& existing, Problems& problems,
              const std::string& place = {});
}    // namespace GameObjectCollectionJsonConverter
namespace ComponentCollectionJsonConverter {
Value WriteJson(const std::vector<Component*>& components);
bool ReadJson(const Value& from, const std::vector<Component*>& existing, Problems& problems,
              const std::string& place = {});
}    // namespace ComponentCollectionJsonConverter

}    // namespace game

namespace engine {

template<> struct Codec<Ref<SceneObject>> {
    static Value Write(const Ref<SceneObject>& from) { return game::GameObjectJsonConverter::WriteJson(from.Get()); }
    static void Read(const Value& from, Ref<SceneObject>& to, Problems& problems, const std::string& place) {
        game::GameObjectJsonConverter::ReadJson(from, to.Get(), problems, place);
    }
};

template<> struct Codec<std::vector<Ref<SceneObject>>> {
    using Objects = std::vector<Ref<SceneObject>>;
    static Value Write(const Objects& from) { return game::GameObjectCollectionJsonConverter::WriteJson(from); }
    static void Read(const Value& from, Objects& to, Problems& problems, const std::string& place) {
        game::GameObjectCollectionJsonConverter::ReadJson(from, to, problems, place);
    }
};

template<std::derived_from<Component> T> struct Codec<std::vector<Ref<T>>> {
    static Value Write(const std::vector<Ref<T>>& from) {
        return game::ComponentCollectionJsonConverter::WriteJson(Pointers(from));
    }
    static void Read(const Value& from, std::vector<Ref<T>>& to, Problems& problems, const std::string& place) {
        game::ComponentCollectionJsonConverter::ReadJson(from, Pointers(to), problems, place);
    }

private:
    static std::vector<Component*> Pointers(const std::vector<Ref<T>>& references) {
        std::vector<Component*> pointers;
        for (auto& reference : references) pointers.push_back(reference.Get());
        return pointers;
    }
};

}    // namespace engine
