#include "PropertiesData.h"

#include "app/util/ReflectionUtils.h"

namespace game {

void PropertyData::RulePropertyType(game::RulePropertyType value) {
    if (std::exchange(rulePropertyType, value) != value) serializedValue.clear();
}

void PropertyData::EnumTypeName(const std::string& value) {
    if (std::exchange(enumTypeName, value) != value) serializedValue.clear();
}

// ---- Values

template<class T> static Value As(const Value& value) {
    T read{};
    Problems problems;
    if (!value.IsNothing()) Read(value, read, problems);
    return value.IsNothing() || !problems.empty() ? Value() : Write(read);
}

// Numbers may stand in quotes.
static Value Unquoted(const Value& value) {
    auto* text = value.As<std::string>();
    return text ? ReadJson(*text).value : value;
}

Value PropertyData::ObjectValue() const {
    auto value = ReadJson(serializedValue).value;
    switch (rulePropertyType) {
    case game::RulePropertyType::BOOL: return As<bool>(value);
    case game::RulePropertyType::STRING: return As<std::string>(value);
    case game::RulePropertyType::INTEGER: return As<int>(Unquoted(value));
    case game::RulePropertyType::FLOAT: return As<float>(Unquoted(value));
    case game::RulePropertyType::ENUM: return ReflectionUtils::GetEnumType(enumTypeName) ? As<int>(value) : Value();
    default: return value;
    }
}

void PropertyData::ObjectValue(const Value& value) {
    serializedValue = WriteJson(value);
    if (ObjectValue().IsNothing()) serializedValue.clear();
}

int PropertyData::EnumValue() { return ReadOrStore(ReflectionUtils::GetDefaultEnumValue(enumTypeName).value_or(0)); }

std::string PropertyData::StringValue() const { return GetValue<std::string>(); }

// ---- Lists

const PropertyData* PropertiesData::GetPropertyData(std::string_view name) const {
    auto found = std::ranges::find(properties, name, &PropertyData::name);
    return found == properties.end() ? nullptr : &*found;
}

Value PropertiesData::GetValue(std::string_view name) const {
    auto* property = GetPropertyData(name);
    return property ? property->ObjectValue() : Value();
}

std::vector<PropertyData> PropertiesData::FilterByContext(PropertyContext context) const {
    std::vector<PropertyData> found;
    std::ranges::copy_if(properties, std::back_inserter(found), [=](auto& one) { return one.context == context; });
    return found;
}

}    // namespace game
