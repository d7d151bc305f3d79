#include "Types.h"

#include "Log.h"

#include <typeindex>
#include <unordered_map>

namespace engine {

// Tables register their types before main begins, in any order, so the first one to come makes the registry.
struct Registry {
    std::deque<Type> types;
    std::unordered_map<std::string_view, const Type*> byName;
    std::unordered_map<std::type_index, const Type*> byId;
};
static Registry& All() {
    static Registry registry;
    return registry;
}

TypeTable::TypeTable(std::initializer_list<Type> types) {
    auto& all = All();
    for (auto& type : types) {
        auto& added = all.types.emplace_back(type);
        if (!all.byName.emplace(added.name, &added).second || !all.byId.emplace(*added.id, &added).second)
            LogError("[Types] " + added.name + " is registered twice");
    }
}

const std::deque<Type>& AllTypes() { return All().types; }

const Type* FindType(std::string_view name) {
    auto found = All().byName.find(name);
    return found == All().byName.end() ? nullptr : found->second;
}

const Type* FindType(const std::type_info& id) {
    auto found = All().byId.find(id);
    return found == All().byId.end() ? nullptr : found->second;
}

const Type* Type::Base() const { return base ? FindType(*base) : nullptr; }
const Type* Type::Served() const { return served ? FindType(*served) : nullptr; }

bool Type::Is(const std::type_info& ancestor) const {
    if (*id == ancestor || (base && *base == ancestor)) return true;
    auto* next = Base();
    return next && next->Is(ancestor);
}

void* Type::Make(const std::type_info& ancestor) const {
    if (!make || !Is(ancestor)) return nullptr;
    void* object = make();
    for (auto* type = this; type && *type->id != ancestor; type = type->Base()) object = type->toBase(object);
    return object;
}

const Type* FindServing(const Type& served, const std::type_info& servant) {
    for (auto* type = &served; type; type = type->Base())
        for (auto& candidate : AllTypes())
            if (candidate.served && *candidate.served == *type->id && candidate.Is(servant)) return &candidate;
    return nullptr;
}

void PutType(Value& record, const std::type_info& own) {
    auto* type = FindType(own);
    if (!type) return LogError(std::string("[Types] A class without a name is written as its base: ") + own.name());
    auto& entries = std::get<Dictionary>(record).entries;
    entries.emplace(entries.begin(), typeKey, type->name + ", " + std::string(codeName));
}

std::string TypeNameIn(const Value& record) {
    auto* dictionary = record.As<Dictionary>();
    auto* value = dictionary ? dictionary->Find(typeKey) : nullptr;
    auto* name = value ? value->As<std::string>() : nullptr;
    return name ? name->substr(0, name->find(',')) : std::string();
}

}    // namespace engine
