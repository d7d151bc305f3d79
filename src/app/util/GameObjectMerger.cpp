#include "GameObjectMerger.h"

#include "app/util/ExtraParams.h"
#include "app/util/ReflectionUtils.h"
#include "engine/base/TypeName.h"
#include "engine/scene/Component.h"

namespace game::GameObjectMerger {

// ---- Members that are left out

bool Ignored::IsAllowedMember(const Member& member) const {
    if (std::ranges::any_of(declaringTypes, [&](auto* type) { return *type->id == *member.declaredBy; })) return false;
    auto& id = member.items ? *member.items : *member.type;
    auto liesInIgnored = [&](std::string_view typeName) {
        return std::ranges::count(namespaces, ReflectionUtils::NamespaceOf(typeName)) > 0;
    };
    auto* type = FindType(id);
    if (!type) return !liesInIgnored(FullName(id));
    return std::ranges::none_of(ReflectionUtils::GetClassHierarchy(*type),
                                [&](auto* one) { return liesInIgnored(one->name); }) &&
           std::ranges::none_of(types, [&](auto* one) { return member.items ? one->Is(id) : type->Is(*one->id); });
}

static std::vector<Member> Allowed(Members members, const Ignored& ignored) {
    std::vector<Member> allowed;
    for (auto& member : members)
        if (ignored.IsAllowedMember(member)) allowed.push_back(member);
    return allowed;
}

// ---- Reading an object's members

Dictionary GetDictionaryOfParams(const Component& object, const Ignored& ignored, bool enumsWithType) {
    Whole whole(object);
    auto params = std::get<Dictionary>(WriteRecord(whole.address, Allowed(whole.members, ignored)));
    if (!enumsWithType) return params;
    for (auto& member : whole.members) {
        auto* type = FindType(*member.type);
        auto* number = type && type->enumeration ? params.Find(member.name) : nullptr;
        if (number)
            *number = Dictionary{{{std::string(ENUM_TYPE_TAG), type->name}, {std::string(ENUM_VALUE_TAG), *number}}};
    }
    return params;
}

std::optional<Dictionary> GetDiff(const Component& templateObject, const Component& compared, const Ignored& ignored) {
    return GetDiffOfDictionaries(GetDictionaryOfParams(templateObject, ignored),
                                 GetDictionaryOfParams(compared, ignored), true);
}

// A list within a list always counts as changed.
static bool AreEqualItems(const Value& base, const Value& compared) {
    auto *from = base.As<Dictionary>(), *to = compared.As<Dictionary>();
    if (!from || !to) return !base.As<List>() && base == compared;
    auto difference = GetDiffOfDictionaries(*from, *to, true);
    return !difference || difference->entries.empty();
}

std::optional<Dictionary> GetDiffOfDictionaries(const Dictionary& base, const Dictionary& compared,
                                                bool requiredSameParams) {
    Dictionary difference;
    for (auto& [key, original] : base.entries) {
        auto* value = compared.Find(key);
        if (!value && requiredSameParams) return std::nullopt;
        if (!value || value->IsNothing()) continue;
        if (!original.IsNothing() && original.index() != value->index()) return std::nullopt;
        if (auto* inner = original.As<Dictionary>()) {
            auto nested = GetDiffOfDictionaries(*inner, *value->As<Dictionary>(), true);
            if (nested && !nested->entries.empty()) difference.Set(key, std::move(*nested));
        } else {
            auto* list = original.As<List>();
            bool isSame = list ? std::ranges::equal(*list, *value->As<List>(), AreEqualItems) : original == *value;
            if (!isSame) difference.Set(key, *value);
        }
    }
    return difference;
}

// ---- Setting an object's members

// The number of an enumeration with its type, or nothing for an unknown type.
static Value ConvertToEnum(const Value& type, const Dictionary& from, Problems& problems, const std::string& place) {
    auto* name = type.As<std::string>();
    auto* number = from.Find(ENUM_VALUE_TAG);
    if (name && number && ReflectionUtils::GetEnumType(*name)) return *number;
    problems.push_back(place + ": " + WriteJson(from) + " is no value of a known enumeration");
    return {};
}

static Value ConvertEnums(const Value& params, Problems& problems, const std::string& place) {
    if (auto* list = params.As<List>()) {
        List plain;
        for (auto& item : *list) plain.push_back(ConvertEnums(item, problems, place));
        return plain;
    }
    auto* dictionary = params.As<Dictionary>();
    if (!dictionary) return params;
    if (auto* type = dictionary->Find(ENUM_TYPE_TAG)) return ConvertToEnum(*type, *dictionary, problems, place);
    Dictionary plain;
    for (auto& [key, value] : dictionary->entries)
        if (auto item = ConvertEnums(value, problems, Below(place, key)); !item.IsNothing())
            plain.entries.emplace_back(key, std::move(item));
    return plain;
}

Value SanitizeDictionary(const Value& params, Problems& problems, const std::string& place) {
    return ConvertEnums(WithoutDescriptors(params), problems, place);
}

void MergeDiff(Component& object, const Value& params, Problems& problems, const std::string& place,
               const Ignored& ignored) {
    auto plain = SanitizeDictionary(params, problems, place);
    Whole whole(object);
    auto members = Allowed(whole.members, ignored);
    ReadRecord(plain, whole.address, members, problems, place);
    if (auto* dictionary = plain.As<Dictionary>())
        for (auto& [key, value] : dictionary->entries)
            if (std::ranges::find(members, key, &Member::name) == members.end())
                problems.push_back(Below(place, key) + ": there is no such member");
}

}    // namespace game::GameObjectMerger
