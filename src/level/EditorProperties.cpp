#include "EditorProperties.h"

#include "app/util/GameObjectMerger.h"
#include "engine/base/Log.h"

namespace game::Editor {

using enum PropertyData::PropertyType;

constexpr std::string_view GROUP_NAME_COORDS = "coords";
constexpr std::string_view PROPERTY_NAME_ROW = "row";
constexpr std::string_view PROPERTY_NAME_COL = "col";
constexpr std::string_view PROPERTY_NAME_LIST_ITEM = "item";

const PropertyData* GetPropertyByName(const Properties& properties, std::string_view name) {
    auto found = std::ranges::find(properties, name, &PropertyData::Name);
    return found == properties.end() ? nullptr : &*found;
}

Properties GetPropertiesFromDictionaryOfParams(const Dictionary& params, std::string_view group) {
    Properties properties;
    for (auto& [name, value] : params.entries)
        if (auto property = GetPropertyFromObject(name, value, group)) properties.push_back(std::move(*property));
    return properties;
}

static PropertiesData ItemFrom(const Value& value) {
    if (auto* dictionary = value.As<Dictionary>()) return {GetPropertiesFromDictionaryOfParams(*dictionary)};
    PropertiesData item;
    if (auto property = GetPropertyFromObject(PROPERTY_NAME_LIST_ITEM, value)) item.properties = {*property};
    return item;
}

std::optional<PropertyData> GetPropertyFromObject(std::string_view name, const Value& value, std::string_view group) {
    if (name.empty() || value.IsNothing()) {
        LogWarning("[LevelGameObjectSerializer] Wrong property. Name = " + std::string(name));
        return std::nullopt;
    }
    constexpr PropertyData::PropertyType types[] = {NONE, BOOL, INTEGER, FLOAT, STRING, LIST, PROPERTIES};
    PropertyData property{.Group = std::string(group), .Name = std::string(name), .ValueType = types[value.index()]};
    auto* dictionary = value.As<Dictionary>();
    if (auto* list = value.As<List>()) {
        for (auto& item : *list) property.Items.push_back(ItemFrom(item));
        if (!property.Items.empty()) property.DefaultListValue = property.Items.front();
    } else if (auto* type = dictionary ? dictionary->Find(GameObjectMerger::ENUM_TYPE_TAG) : nullptr) {
        property.ValueType = ENUM;
        if (auto* typeName = type->As<std::string>()) property.EnumTypeName = *typeName;
        if (auto* number = dictionary->Find(GameObjectMerger::ENUM_VALUE_TAG)) property.RawValue = *number;
    } else if (dictionary) property.Items = {ItemFrom(value)};
    else property.RawValue = value;
    return property;
}

Dictionary GetDictionaryOfParamsFromProperties(const Properties& properties) {
    Dictionary params;
    for (auto& property : properties)
        if (params.Find(property.Name)) LogError("[LevelGameObjectSerializer] Duplicated property " + property.Name);
        else params.entries.emplace_back(property.Name, GetObjectFromProperty(property));
    return params;
}

// Of a list that holds both dictionaries and single values, only the dictionaries are kept.
static List ListFrom(const std::vector<PropertiesData>& items) {
    List values, dictionaries;
    for (auto& [properties] : items)
        if (properties.size() == 1 && properties.front().Name == PROPERTY_NAME_LIST_ITEM)
            values.push_back(GetObjectFromProperty(properties.front()));
        else dictionaries.push_back(GetDictionaryOfParamsFromProperties(properties));
    return dictionaries.empty() ? values : dictionaries;
}

Value GetObjectFromProperty(const PropertyData& property) {
    switch (property.ValueType) {
    case LIST: return ListFrom(property.Items);
    case PROPERTIES:
        return property.Items.empty() ? Dictionary()
                                      : GetDictionaryOfParamsFromProperties(property.Items.front().properties);
    case ENUM:
        return Dictionary{{{std::string(GameObjectMerger::ENUM_TYPE_TAG), property.EnumTypeName},
                           {std::string(GameObjectMerger::ENUM_VALUE_TAG), property.RawValue}}};
    default: return property.RawValue;
    }
}

// ---- Lists of cells

static PropertiesData ToItem(BoardCoordRef cell) {
    return {{*GetPropertyFromObject(PROPERTY_NAME_ROW, Write(cell.row), GROUP_NAME_COORDS),
             *GetPropertyFromObject(PROPERTY_NAME_COL, Write(cell.col), GROUP_NAME_COORDS)}};
}

PropertyData ConvertBoardCoordRefListToPropertyData(const std::vector<BoardCoordRef>& cells) {
    PropertyData property{.ValueType = LIST, .DefaultListValue = ToItem({})};
    for (auto& cell : cells) property.Items.push_back(ToItem(cell));
    return property;
}

std::vector<BoardCoordRef> ConvertPropertyDataToBoardCoordRefList(const PropertyData& property) {
    std::vector<BoardCoordRef> cells;
    for (auto& [properties] : property.Items) {
        auto& cell = cells.emplace_back();
        if (auto* row = GetPropertyByName(properties, PROPERTY_NAME_ROW)) FromProperty(*row, cell.row);
        if (auto* column = GetPropertyByName(properties, PROPERTY_NAME_COL)) FromProperty(*column, cell.col);
    }
    return cells;
}

}    // namespace game::Editor
