#pragma once

#include "app/Engine.h"

#include <string>
#include <utility>
#include <vector>

namespace game {

enum class RulePropertyType { NONE = -1, BOOL, STRING, INTEGER, FLOAT, ENUM };

// What a property is for: a field of the tile, or the tile's own code, which reads it by name.
enum class PropertyContext { NONE, AUTO_GENERADED };

// A named value that shapes the tile made from a spawn rule's entry. Another type or enumeration drops the value.
class PropertyData {
public:
    game::RulePropertyType RulePropertyType() const { return rulePropertyType; }
    void RulePropertyType(game::RulePropertyType value) {
        if (std::exchange(rulePropertyType, value) != value) serializedValue.clear();
    }
    const std::string& EnumTypeName() const { return enumTypeName; }
    void EnumTypeName(const std::string& value) {
        if (std::exchange(enumTypeName, value) != value) serializedValue.clear();
    }

    std::string name;
    PropertyContext context = PropertyContext::NONE;
    std::string serializedValue;    // as JSON; empty for none

private:
    game::RulePropertyType rulePropertyType = game::RulePropertyType::BOOL;
    std::string enumTypeName;
};

struct PropertiesData {
    std::vector<PropertyData> FilterByContext(PropertyContext context) const {
        std::vector<PropertyData> found;
        for (auto& property : properties)
            if (property.context == context) found.push_back(property);
        return found;
    }

    std::vector<PropertyData> properties;
};

}    // namespace game
