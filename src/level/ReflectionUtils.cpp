#include "ReflectionUtils.h"

namespace game::ReflectionUtils {

Classes GetClassHierarchy(const Type& type) {
    Classes hierarchy;
    for (auto* next = &type; next; next = next->Base()) hierarchy.push_back(next);
    return hierarchy;
}

std::vector<std::string> GetAllEnumTypeNames(std::string_view nameSpace) {
    std::vector<std::string> names;
    for (auto& type : AllTypes())
        if (type.enumeration && type.name.substr(0, type.name.rfind('.')) == nameSpace) names.push_back(type.name);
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
