#include "SerializableObject.h"

#include "data/BaseSet.h"
#include "level/GameObjectMerger.h"
#include "level/ReflectionUtils.h"
#include "level/Serializer.h"

namespace game {

static const TypeTable types{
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

std::string SerializableObject::SerializeId(Component& object) {
    auto* compared = GetObjectToCompare();
    return SerializeName(compared ? *compared : object);
}

std::string SerializableObject::SerializeName(Component& object) { return object.Host().name; }

static const Type* ServedBy(const SerializableObject& record) {
    auto* type = TypeOf(record);
    return type ? type->Served() : nullptr;
}

void SerializableObject::SerializeExtraParams(Component& object) {
    // A class with a record has its members in the record's own fields.
    auto* served = ServedBy(*this);
    auto covered = served ? ReflectionUtils::GetClassHierarchy(*served) : Classes();
    std::erase_if(covered, [](const Type* type) { return !Serializer::FindCustomSerializer(*type); });

    auto* compared = GetObjectToCompare();
    auto params = compared ? GameObjectMerger::GetDiff(*compared, object, covered)
                           : GameObjectMerger::GetDictionaryOfParams(object, covered, true);
    extraParams = params && !params->entries.empty() ? Value(std::move(*params)) : Value();
}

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
