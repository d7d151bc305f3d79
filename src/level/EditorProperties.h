#pragma once

#include "app/util/ReflectionUtils.h"
#include "match3/board/BoardCoordRef.h"

#include <optional>

namespace game {

class SerializableObject;

// A level's records as the forms of a level editor: lists of values with names, in groups.
namespace Editor {

struct PropertyData;
using Properties = std::vector<PropertyData>;

// One item of a list, or what a dictionary holds.
struct PropertiesData {
    std::vector<PropertyData> properties;
};

struct PropertyData {
    enum class PropertyType { NONE = -1, BOOL, STRING, INTEGER, FLOAT, ENUM, LIST, PROPERTIES };

    std::string Group;
    std::string Name;
    Value RawValue;
    std::vector<PropertiesData> Items;    // in place of the value: those of a LIST, or the one of PROPERTIES
    PropertyType ValueType = PropertyType::NONE;
    std::string EnumTypeName;    // of an ENUM
    bool UseRange = false;
    Value MinRawValue, MaxRawValue;
    bool CanBeDeleted = false;
    bool IsHidden = false;
    PropertiesData DefaultListValue;    // what a new item of a LIST looks like
};

constexpr std::string_view GROUP_CORE = "Core";
constexpr std::string_view GROUP_EXTRA = "EXTRA";    // for members that the record has no field for

const PropertyData* GetPropertyByName(const Properties& properties, std::string_view name);

// Make properties of the parameters that GameObjectMerger writes, and back. A value that is nothing gives none.
Properties GetPropertiesFromDictionaryOfParams(const Dictionary& params, std::string_view group = GROUP_EXTRA);
std::optional<PropertyData> GetPropertyFromObject(std::string_view name, const Value& value,
                                                  std::string_view group = GROUP_EXTRA);
Dictionary GetDictionaryOfParamsFromProperties(const Properties& properties);
Value GetObjectFromProperty(const PropertyData& property);

PropertyData ConvertBoardCoordRefListToPropertyData(const std::vector<BoardCoordRef>& cells);
std::vector<BoardCoordRef> ConvertPropertyDataToBoardCoordRefList(const PropertyData& property);

// ---- The fields that a record offers: Shown<&BoardPieceSO::isEmpty>(GROUP_CORE)

struct ShownField {
    std::string_view group, name;
    PropertyData (*get)(const SerializableObject& record);
    void (*set)(SerializableObject& record, const PropertyData& property);
};
using ShownFields = std::vector<ShownField>;

template<class T> PropertyData ToProperty(const T& value) {
    if constexpr (std::derived_from<T, std::vector<BoardCoordRef>>)
        return ConvertBoardCoordRefListToPropertyData(value);
    auto property = GetPropertyFromObject("value", Write(value)).value();
    if constexpr (std::is_enum_v<T>) {
        property.ValueType = PropertyData::PropertyType::ENUM;
        property.EnumTypeName = FindType<T>()->name;
    }
    return property;
}

// A value of another type changes nothing.
template<class T> void FromProperty(const PropertyData& property, T& value) {
    Problems ignored;
    if constexpr (std::derived_from<T, std::vector<BoardCoordRef>>)
        value = ConvertPropertyDataToBoardCoordRefList(property);
    else Read(property.RawValue, value, ignored);
}

template<class Record, class T> Record RecordOf(T Record::*);

template<auto member> ShownField Shown(std::string_view group) {
    using Record = decltype(RecordOf(member));
    return {group, ReflectionUtils::GetMemberName<member>(),
            [](const SerializableObject& record) { return ToProperty(static_cast<const Record&>(record).*member); },
            [](SerializableObject& record, const PropertyData& property) {
                FromProperty(property, static_cast<Record&>(record).*member);
            }};
}

}    // namespace Editor
}    // namespace game
