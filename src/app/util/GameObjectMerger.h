#pragma once

#include "data/Engine.h"
#include "engine/base/Types.h"

namespace engine {
class Component;
}

namespace game {

// What a level file keeps of a live object besides its record's own fields: a dictionary of the members that its class
// lists as Fields(), or only of those that differ from the object's template.
//
// An enumeration stands there as its number, or with its type as {"$enumType":"Data.TileType","value":48}.
namespace GameObjectMerger {

constexpr std::string_view ENUM_TYPE_TAG = "$enumType";
constexpr std::string_view ENUM_VALUE_TAG = "value";

constexpr std::string_view ENGINE_NAMESPACE = "engine";

// Which members take no part.
struct Ignored {
    Classes declaringTypes;                 // those that one of these classes declares
    Classes types;                          // those that are of one of these, and lists that could hold one
    std::vector<std::string> namespaces;    // those whose type, or whose items' type, has a class from one of these

    bool IsAllowedMember(const Member& member) const;
};

Dictionary GetDictionaryOfParams(const Component& object, const Ignored& ignored = {}, bool enumsWithType = false);

// What the compared object has otherwise than the template. Nothing when the two can't be compared.
std::optional<Dictionary> GetDiff(const Component& templateObject, const Component& compared,
                                  const Ignored& ignored = {});

// The same for two dictionaries; of nested ones only what differs in them, of lists the whole one. Keys that only the
// compared one has don't count. Nothing when two values are of different kinds, or when it lacks a required key.
std::optional<Dictionary> GetDiffOfDictionaries(const Dictionary& base, const Dictionary& compared,
                                                bool requiredSameParams);

// Plain values: numbers in place of typed enumerations, lists and dictionaries without their types. An enumeration of
// an unknown type is left out.
Value SanitizeDictionary(const Value& params, Problems& problems, const std::string& place = {});

// Sets the members that are named, also with typed enumerations. What can't be used changes nothing.
void MergeDiff(Component& object, const Value& params, Problems& problems, const std::string& place = {},
               const Ignored& ignored = {});

}    // namespace GameObjectMerger
}    // namespace game
