#pragma once

#include "data/Engine.h"
#include "engine/base/Record.h"

#include <string>
#include <vector>

namespace game {

enum class RulePropertyType { NONE = -1, BOOL, STRING, INTEGER, FLOAT, ENUM };

// What a property is for: a field of the tile, or the tile's own code, which reads it by name.
enum class PropertyContext { NONE, AUTO_GENERADED };

// A named value that shapes the tile made from a spawn rule's entry. A new type or enumeration drops the value.
class PropertyData {
public:
    game::RulePropertyType RulePropertyType() const { return rulePropertyType; }
    void RulePropertyType(game::RulePropertyType value);
    const std::string& EnumTypeName() const { return enumTypeName; }    // the full name
    void EnumTypeName(const std::string& value);

    // The stored value, or nothing if it isn't of the property's type. An enumeration's value is its number.
    Value ObjectValue() const;
    void ObjectValue(const Value& value);

    // The value as that type. Where there is none, the default takes its place: false, 0, or the first value of the
    // enumeration.
    bool BoolValue() { return ReadOrStore(false); }
    int IntValue() { return ReadOrStore(0); }
    float FloatValue() { return ReadOrStore(0.0f); }
    int EnumValue();
    std::string StringValue() const;

    // Empty when the property is of another type.
    template<class T> T GetValue() const {
        if constexpr (std::is_enum_v<T>)
            if (IsOfType<T>()) return static_cast<T>(PropertyData(*this).EnumValue());
        T value{};
        Problems ignored;
        if (auto held = ObjectValue(); IsOfType<T>() && !held.IsNothing()) Read(held, value, ignored);
        return value;
    }

    std::string name;
    PropertyContext context = PropertyContext::NONE;
    std::string serializedValue;    // as JSON; empty for none

private:
    template<class T> bool IsOfType() const {
        using enum game::RulePropertyType;
        if constexpr (std::is_enum_v<T>) return rulePropertyType == ENUM;
        else if constexpr (std::same_as<T, bool>) return rulePropertyType == BOOL;
        else if constexpr (std::same_as<T, int>) return rulePropertyType == INTEGER;
        else if constexpr (std::same_as<T, float>) return rulePropertyType == FLOAT;
        else return std::same_as<T, std::string> && rulePropertyType == STRING;
    }
    template<class T> T ReadOrStore(T value) {
        Problems ignored;
        if (auto held = ObjectValue(); !held.IsNothing()) Read(held, value, ignored);
        ObjectValue(Write(value));
        return value;
    }

    game::RulePropertyType rulePropertyType = game::RulePropertyType::BOOL;
    std::string enumTypeName;
};

struct PropertiesData {
    const PropertyData* GetPropertyData(std::string_view name) const;    // the first of that name, or null
    Value GetValue(std::string_view name) const;
    template<class T> T GetValue(std::string_view name) const {
        auto* property = GetPropertyData(name);
        return property ? property->GetValue<T>() : T();
    }
    std::vector<PropertyData> FilterByContext(PropertyContext context) const;

    std::vector<PropertyData> properties;
};

}    // namespace game
