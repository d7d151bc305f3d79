#pragma once

#include "engine/base/Process.h"
#include "engine/scene/Scenes.h"
#include "level/LiveTypes.h"
#include "level/SerializableObject.h"

namespace game {

// Makes the records of live objects. Each class is written with the record that serves it, or else the nearest of its
// bases:
//
//     std::unique_ptr<AbstractLoseConditionSO> limit = Serializer::Serialize<AbstractLoseConditionSO>(*loseCondition);
namespace Serializer {

// The class of records that serves this class. Null when there is none.
inline const Type* FindCustomSerializer(const Type& served) { return FindServing<ISerializableObject>(served); }

// Null when no record that is a T serves the object. What the record has to know first, prepare(T&) tells it.
template<class T, class Prepare> std::unique_ptr<T> Serialize(Component& object, Prepare prepare) {
    auto* type = TypeOf(object);
    auto* recordType = type ? FindCustomSerializer(*type) : nullptr;
    auto record = recordType ? recordType->Make<T>() : nullptr;
    if (record) {
        prepare(*record);
        record->Serialize(object);
    }
    return record;
}
template<class T = ISerializableObject> std::unique_ptr<T> Serialize(Component& object) {
    return Serialize<T>(object, [](T&) {});
}

// Keeps only the extra parameters that differ from the other object, or from the object's template in the set.
template<class T> std::unique_ptr<T> SerializeComparingWithPrefab(Component& object, Component& objectToCompare) {
    return Serialize<T>(object, [&](T& record) { record.objectToCompare = &objectToCompare; });
}
template<class T> std::unique_ptr<T> SerializeWithDataSet(Component& object, BaseSet& set) {
    return Serialize<T>(object, [&](T& record) { record.dataSet = &set; });
}

// The class that a class of records stands for. Null when it has none of its own.
inline const Type* GetSerializedTypeFromCustomSerializer(const Type* record) {
    return record ? record->Served() : nullptr;
}

// A new scene object with a component of the class that the record stands for, made from the record alone. Null when
// that class is no T, or is abstract.
template<class T> T* CreateDeserializedGameObject(ISerializableObject& record, Problems& problems) {
    auto* type = GetSerializedTypeFromCustomSerializer(TypeOf(record));
    auto& object = The<Scenes>().Add({});
    T* component = type ? dynamic_cast<T*>(AddLiveComponent(object, *type)) : nullptr;
    if (component) record.Deserialize(*component, problems);
    else object.DestroyNow();
    return component;
}

}    // namespace Serializer
}    // namespace game
