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

// The members that are left out when an object is stored, compared or set.
struct Ignored {
    Classes declaringTypes;    // members that one of these classes declares
    Classes types;             // members whose type is one of these classes, and lists that could hold one
    // Members whose class, or a base of it, lies in one of these namespaces, and lists of such.
    std::vector<std::string> namespaces;

    bool IsAllowedMember(const Member& member) const;
};

Dictionary GetDictionaryOfParams(const Component& object, const Ignored& ignored = {}, bool enumsWithType = false);

// What the compared object has otherwise than the template. Nothing when the two can't be compared.
std::optional<Dictionary> GetDiff(const Component& templateObject, const Component& compared,
                                  const Ignored& ignored = {});

// The entries of the compared dictionary that differ from the base: of a nested dictionary only what differs in it, of
// a list all of it. Keys that the base lacks don't count. Nothing when two values are of different kinds, or when the
// compared dictionary lacks a key and requiredSameParams is set.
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
