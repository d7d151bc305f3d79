/*
 * Turns a component's members into dictionaries, finds what differs between two components, and
 * merges such differences back into a component. A diff has the shape of the dictionaries it was
 * made from, holding just the changed entries with their new values. An enumeration's number may
 * be wrapped together with the name of its type; merging unwraps it before the members are read.
 */
#include "GameObjectMerger.h"

#include "data/BoardTypes.h"
#include "engine/scene/Component.h"
#include "level/ReflectionUtils.h"
#include "match3/board/TileColorType.h"

namespace game::GameObjectMerger {

static const TypeTable enumerations{Type::Of<TileType>("Data.TileType"),
                                    Type::Of<TileColorType>("MosraFramework.Board.TileColorType")};

// With enumsWithType, the number of a known enumeration is replaced by a small dictionary of type
// name and number. Members that were left out of the dictionary are passed over, because Find
// gives null for them.
Dictionary GetDictionaryOfParams(const Component& object, const Classes& declaringTypesToIgnore, bool enumsWithType) {
    auto params = std::get<Dictionary>(WriteMembers(object, declaringTypesToIgnore));
    if (!enumsWithType) return params;
    for (auto& member : Whole(object).members) {
        auto* type = FindType(*member.type);
        auto* number = type && type->enumeration ? params.Find(member.name) : nullptr;
        if (number)
            *number = Dictionary{{{std::string(ENUM_TYPE_TAG), type->name}, {std::string(ENUM_VALUE_TAG), *number}}};
    }
    return params;
}

std::optional<Dictionary> GetDiff(const Component& templateObject, const Component& compared,
                                  const Classes& declaringTypesToIgnore) {
    return GetDiffOfDictionaries(GetDictionaryOfParams(templateObject, declaringTypesToIgnore),
                                 GetDictionaryOfParams(compared, declaringTypesToIgnore), true);
}

// A list within a list always counts as changed.
static bool AreEqualItems(const Value& base, const Value& compared) {
    auto *from = base.As<Dictionary>(), *to = compared.As<Dictionary>();
    if (!from || !to) return !base.As<List>() && base == compared;
    auto difference = GetDiffOfDictionaries(*from, *to, true);
    return !difference || difference->entries.empty();
}

// No result means that the two can't be compared, while an empty dictionary means that nothing
// differs. Base {a: 1, b: 2} against {a: 1, b: 3, c: 4} gives {b: 3}: keys that only the compared
// side has are not looked at.
std::optional<Dictionary> GetDiffOfDictionaries(const Dictionary& base, const Dictionary& compared,
                                                bool requiredSameParams) {
    Dictionary difference;
    for (auto& [key, original] : base.entries) {
        auto* value = compared.Find(key);
        if (!value && requiredSameParams) return std::nullopt;
        if (!value || value->IsNothing()) continue;
        // Values must be of the same kind, unless the base has nothing there. The dereferenced As
        // calls below rely on this check.
        if (!original.IsNothing() && original.index() != value->index()) return std::nullopt;
        if (auto* inner = original.As<Dictionary>()) {
            auto nested = GetDiffOfDictionaries(*inner, *value->As<Dictionary>(), true);
            if (nested && !nested->entries.empty()) difference.Set(key, std::move(*nested));
        } else {
            auto* list = original.As<List>();
            // Lists are compared item by item, but a changed list goes into the difference whole.
            // A different length counts as a change.
            bool isSame = list ? std::ranges::equal(*list, *value->As<List>(), AreEqualItems) : original == *value;
            if (!isSame) difference.Set(key, *value);
        }
    }
    return difference;
}

// The number of an enumeration with its type, or nothing for an unknown type.
static Value ConvertToEnum(const Value& type, const Dictionary& from, Problems& problems, const std::string& place) {
    auto* name = type.As<std::string>();
    auto* number = from.Find(ENUM_VALUE_TAG);
    if (name && number && ReflectionUtils::GetEnumType(*name)) return *number;
    problems.push_back(place + ": " + WriteJson(from) + " is no value of a known enumeration");
    return {};
}

// Returns a copy in which each wrapped enumeration has become its plain number, at any depth. An
// entry that comes out as nothing is dropped from its dictionary, but an item in a list stays, so
// that the items after it keep their positions.
Value SanitizeDictionary(const Value& params, Problems& problems, const std::string& place) {
    if (auto* list = params.As<List>()) {
        List plain;
        for (auto& item : *list) plain.push_back(SanitizeDictionary(item, problems, place));
        return plain;
    }
    auto* dictionary = params.As<Dictionary>();
    if (!dictionary) return params;
    if (auto* type = dictionary->Find(ENUM_TYPE_TAG)) return ConvertToEnum(*type, *dictionary, problems, place);
    Dictionary plain;
    for (auto& [key, value] : dictionary->entries)
        if (auto item = SanitizeDictionary(value, problems, Below(place, key)); !item.IsNothing())
            plain.entries.emplace_back(key, std::move(item));
    return plain;
}

// Members that fit are read first, and unknown keys are reported afterwards, so a wrong key
// doesn't keep the others from being merged. Only the top level of keys is checked here.
void MergeDiff(Component& object, const Value& params, Problems& problems, const std::string& place) {
    auto plain = SanitizeDictionary(params, problems, place);
    ReadMembers(plain, object, problems, {}, place);
    auto members = Whole(object).members;
    if (auto* dictionary = plain.As<Dictionary>())
        for (auto& [key, value] : dictionary->entries)
            if (std::ranges::find(members, key, &Member::name) == members.end())
                problems.push_back(Below(place, key) + ": there is no such member");
}

}    // namespace game::GameObjectMerger
