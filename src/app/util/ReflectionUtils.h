#pragma once

#include "data/Engine.h"
#include "engine/base/Types.h"

namespace game {

// What files and editors ask about classes and enumerations beyond engine/base/Types.h. Enumerations go by their full
// names, "Data.TileType".
namespace ReflectionUtils {

// The class, its base, and so on as far as they are registered.
Classes GetClassHierarchy(const Type& type);

std::string_view NamespaceOf(std::string_view name);    // "Data" for "Data.TileType"

// For an unknown name these answer null and nothing. An enumeration's default is its lowest number that isn't negative.
const Enumeration* GetEnumType(std::string_view name);
std::optional<int> GetDefaultEnumValue(std::string_view name);
std::vector<std::string> GetAllEnumTypeNames(std::string_view nameSpace);    // nested ones without their outer class

// The value of the same name in the other enumeration.
template<class To, class From> std::optional<To> ConvertEnum(From value) { return ValueOf<To>(NameOf(value)); }

// GetMemberName<&BoardPieceSO::isEmpty>() is "isEmpty".
template<auto member> std::string_view GetMemberName() {
    auto spelled = SpellValues<member>();    // ends in "<&game::BoardPieceSO::isEmpty>]"
    spelled.remove_prefix(spelled.rfind(':') + 1);
    return spelled.substr(0, spelled.find('>'));
}

}    // namespace ReflectionUtils
}    // namespace game
