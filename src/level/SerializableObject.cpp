#include "SerializableObject.h"

#include "data/BaseSet.h"
#include "level/GameObjectMerger.h"
#include "level/ReflectionUtils.h"
#include "level/Serializer.h"

namespace game {

static const TypeTable serializableObjectTypes{
    Type::Of<SerializableObject, ISerializableObject>("Tilewick.Serialization.SerializableObject"),
    Type::Of<SerializableObjectWithDataSet, SerializableObject>(
        "Tilewick.Serialization.SerializableObjectWithDataSet")};

void SerializableObject::Serialize(Component& object) {
    name = SerializeName(object);
    id = SerializeId(object);
    SerializeExtraParams(object);
}

void SerializableObject::Deserialize(Component& object, Problems& problems) {
    if (auto given = DeserializeName(object); !given.empty()) object.Host().name = given;
    if (!extraParams.IsNothing())
        GameObjectMerger::MergeDiff(object, extraParams, problems, Below(object.Host().name, "ep"));
}

void SerializableObject::NoteUnexpected(const Component& object, Problems& problems) {
    problems.push_back(object.Host().name + ": the class of its record doesn't fit its template");
}

std::string SerializableObject::SerializeId(Component& object) {
    auto* compared = GetObjectToCompare();
    return SerializeName(compared ? *compared : object);
}

std::string SerializableObject::SerializeName(Component& object) { return object.Host().name; }

// ---- Extra parameters

static const Type* ServedBy(const SerializableObject& record) {
    auto* type = TypeOf(record);
    return type ? type->Served() : nullptr;
}

// A class with a record has its members in the record's own fields.
Classes SerializableObject::GetDeclaringTypesToIgnoreForExtraParams() const {
    auto* served = ServedBy(*this);
    auto covered = served ? ReflectionUtils::GetClassHierarchy(*served) : Classes();
    std::erase_if(covered, [](const Type* type) { return !Serializer::FindCustomSerializer(*type); });
    return covered;
}

static Value UnlessNone(std::optional<Dictionary> params) {
    return params && !params->entries.empty() ? Value(std::move(*params)) : Value();
}

void SerializableObject::SerializeExtraParams(Component& object) {
    auto covered = GetDeclaringTypesToIgnoreForExtraParams();
    auto* compared = GetObjectToCompare();
    extraParams = UnlessNone(compared ? GameObjectMerger::GetDiff(*compared, object, covered)
                                      : GameObjectMerger::GetDictionaryOfParams(object, covered, true));
}

// ---- Editor

Editor::Properties SerializableObject::GetBaseEditorProperties() const {
    Editor::Properties properties;
    for (auto& field : GetShownFields()) {
        auto& property = properties.emplace_back(field.get(*this));
        property.Group = field.group;
        property.Name = field.name;
    }
    return properties;
}

Editor::Properties SerializableObject::GetEditorProperties() const {
    auto properties = GetBaseEditorProperties();
    if (auto* params = extraParams.As<Dictionary>())
        for (auto& property : Editor::GetPropertiesFromDictionaryOfParams(*params)) properties.push_back(property);
    return properties;
}

Editor::Properties SerializableObject::SetBasePropertiesFromEditorProperties(Editor::Properties properties) {
    for (auto& field : GetShownFields())
        if (auto* property = Editor::GetPropertyByName(properties, field.name)) {
            field.set(*this, *property);
            properties.erase(properties.begin() + (property - properties.data()));
        }
    return properties;
}

void SerializableObject::SetFromEditorProperties(const Editor::Properties& properties) {
    auto rest = SetBasePropertiesFromEditorProperties(properties);
    std::optional params = Editor::GetDictionaryOfParamsFromProperties(rest);
    if (auto* compared = GetObjectToCompare()) {
        Problems unknownTypes;
        auto plain = GameObjectMerger::SanitizeDictionary(*params, unknownTypes);
        params = GameObjectMerger::GetDiffOfDictionaries(
            GameObjectMerger::GetDictionaryOfParams(*compared, GetDeclaringTypesToIgnoreForExtraParams()),
            std::get<Dictionary>(plain), false);
    }
    extraParams = UnlessNone(std::move(params));
}

// ---- With a set of templates

Component* SerializableObjectWithDataSet::GetObjectToCompare() {
    auto* served = ServedBy(*this);
    auto* prefab = !objectToCompare && dataSet && !id.empty() ? dataSet->GetPrefabById(id) : nullptr;
    if (!served || !prefab) return objectToCompare;
    for (auto& component : prefab->Components())
        if (auto* type = TypeOf(*component); type && type->Is(*served->id)) return objectToCompare = component.get();
    return nullptr;
}

std::string SerializableObjectWithDataSet::SerializeId(Component& object) {
    return dataSet ? dataSet->GetPrefabId(object.Host()) : object.Host().name;
}

}    // namespace game
