#include "ReflectionUtils.h"

namespace game::ReflectionUtils {

Classes GetClassHierarchy(const Type& type) {
    Classes hierarchy;
    for (auto* next = &type; next; next = next->Base()) hierarchy.push_back(next);
    return hierarchy;
}

std::string_view NamespaceOf(std::string_view name) {
    auto dot = name.substr(0, name.find('<')).rfind('.');
    return name.substr(0, dot == std::string_view::npos ? 0 : dot);
}

std::vector<std::string> GetAllEnumTypeNames(std::string_view nameSpace) {
    std::vector<std::string> names;
    for (auto& type : AllTypes())
        if (type.enumeration && NamespaceOf(type.name) == nameSpace) {
            auto ownName = type.name.substr(type.name.find_last_of(".+") + 1);
            names.push_back(nameSpace.empty() ? ownName : std::string(nameSpace) + "." + ownName);
        }
    return names;
}

const Enumeration* GetEnumType(std::string_view name) {
    auto* type = FindType(name);
    return type && type->enumeration ? &type->enumeration() : nullptr;
}

std::optional<int> GetDefaultEnumValue(std::string_view name) {
    auto* enumeration = GetEnumType(name);
    if (!enumeration || enumeration->enumerators.empty()) return std::nullopt;
    return enumeration->enumerators.front().number;
}

}    // namespace game::ReflectionUtils
