/*
 * Writes scene objects and components as values and reads such values back into objects that exist
 * already. Both directions end in the members of a component, whose codecs may lead back here when
 * a member refers to further objects. Parts are matched by position, and the components of a scene
 * object by class as well.
 */
#include "JsonConverters.h"

#include "engine/base/Strings.h"

namespace game {

// Writes nothing for a component that is already being written further up: members may refer to each other in a circle.
static Value WriteComponent(const Component* component) {
    // Shared by all calls, so that nested ones see what is open further up; writing must therefore
    // stay on one thread at a time. If A refers to B and B back to A, A contains B, and the A
    // within B becomes nothing. A component that is merely referred to twice side by side is
    // written twice, since it is taken off once done.
    static std::vector<const Component*> beingWritten;
    if (!component || !TypeOf(*component) || std::ranges::count(beingWritten, component) > 0) return {};
    beingWritten.push_back(component);
    auto written = WriteMembers(*component);
    beingWritten.pop_back();
    return written;
}

template<class Item, class WriteItem> static Value WriteEach(const std::vector<Item>& items, WriteItem write) {
    List list;
    // An item that is written as nothing still takes its place, which keeps the count and the
    // positions that ReadEach relies on.
    for (auto& item : items) list.push_back(write(item));
    return list.empty() ? Value() : list;
}

// Reads the items up to the first that fails.
template<class Item, class ReadItem>
static bool ReadEach(const Value& from, const std::vector<Item>& items, const std::string& place, ReadItem read) {
    auto* list = from.As<List>();
    // The sizes are compared before the first item is read, so a list of the wrong length changes
    // nothing. A failure later on leaves the items before it filled.
    if (!list || items.empty() || list->size() != items.size()) return false;
    for (std::size_t i = 0; i < items.size(); ++i)
        if (!read((*list)[i], items[i], Format("{0}[{1}]", place, i))) return false;
    return true;
}

// ---- Scene objects

std::string GameObjectJsonConverter::GetComponentPropertyName(const Component& component, int index) {
    auto* type = TypeOf(component);
    return Format("${0}${1}", index, type ? type->name : std::string());
}

GameObjectJsonConverter::ComponentInfo GameObjectJsonConverter::GetComponentInfoFromPropertyName(std::string_view key) {
    // "$2$Name" splits into an empty part, "2" and "Name", hence three parts with the index in the
    // middle. Other keys give index -1 and no type, which the reader skips.
    auto parts = Split(key, '$');
    auto index = parts.size() == 3 ? ParseInt(parts[1]) : std::nullopt;
    return index ? ComponentInfo{*index, FindType(parts[2])} : ComponentInfo();
}

Value GameObjectJsonConverter::WriteJson(const SceneObject* object) {
    if (!object || object->Components().empty()) return {};
    Dictionary components;
    for (int index = 0; auto& component : object->Components()) {
        if (auto written = WriteComponent(component.get()); !written.IsNothing())
            components.Set(GetComponentPropertyName(*component, index), std::move(written));
        // Counts components that were left out too, because the reader uses the index on the full
        // list.
        ++index;
    }
    return components;
}

bool GameObjectJsonConverter::ReadJson(const Value& from, SceneObject* existing, Problems& problems,
                                       const std::string& place) {
    auto* dictionary = from.As<Dictionary>();
    if (!dictionary || !existing || existing->Components().empty()) return false;
    auto& components = existing->Components();
    for (auto& [key, members] : dictionary->entries) {
        auto [index, type] = GetComponentInfoFromPropertyName(key);
        // The class must match exactly, so a component that has moved to another index is skipped
        // instead of being filled with another's members.
        if (type && index >= 0 && index < std::ssize(components) && TypeOf(*components[index]) == type)
            ReadMembers(members, *components[index], problems, Below(place, key));
    }
    // True says that the object could be read into, even if no key matched a component.
    return true;
}

// ---- Lists

Value GameObjectCollectionJsonConverter::WriteJson(const std::vector<Ref<SceneObject>>& objects) {
    return WriteEach(objects, [](auto& object) { return GameObjectJsonConverter::WriteJson(object.Get()); });
}

bool GameObjectCollectionJsonConverter::ReadJson(const Value& from, const std::vector<Ref<SceneObject>>& existing,
                                                 Problems& problems, const std::string& place) {
    return ReadEach(from, existing, place, [&](auto& value, auto& object, const std::string& at) {
        return GameObjectJsonConverter::ReadJson(value, object.Get(), problems, at);
    });
}

Value ComponentCollectionJsonConverter::WriteJson(const std::vector<Component*>& components) {
    return WriteEach(components, WriteComponent);
}

bool ComponentCollectionJsonConverter::ReadJson(const Value& from, const std::vector<Component*>& existing,
                                                Problems& problems, const std::string& place) {
    return ReadEach(from, existing, place, [&](auto& value, Component* component, const std::string& at) {
        // A missing component or an empty item is passed over, and the list goes on.
        if (component && !value.IsNothing()) ReadMembers(value, *component, problems, at);
        return true;
    });
}

}    // namespace game
