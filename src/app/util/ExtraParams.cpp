#include "ExtraParams.h"

#include "app/util/GameObjectMerger.h"

namespace game {

static constexpr std::string_view valuesKey = "$values";

Value WithoutDescriptors(const Value& params) {
    if (auto* list = params.As<List>()) {
        List plain;
        for (auto& item : *list) plain.push_back(WithoutDescriptors(item));
        return plain;
    }
    auto* dictionary = params.As<Dictionary>();
    if (!dictionary) return params;
    if (auto* values = dictionary->Find(valuesKey); values && values->As<List>()) return WithoutDescriptors(*values);
    Dictionary plain;
    for (auto& [key, value] : dictionary->entries)
        if (key != typeKey) plain.entries.emplace_back(key, WithoutDescriptors(value));
    return plain;
}

static Value WithDescriptors(const Value& value) {
    if (auto* list = value.As<List>()) {
        List items;
        for (auto& item : *list) items.push_back(WithDescriptors(item));
        return Dictionary{{{std::string(typeKey), "List, Core"}, {std::string(valuesKey), std::move(items)}}};
    }
    auto* dictionary = value.As<Dictionary>();
    if (!dictionary || dictionary->Find(GameObjectMerger::ENUM_TYPE_TAG)) return value;
    Dictionary described{{{std::string(typeKey), "Dictionary, Core"}}};
    for (auto& [key, item] : dictionary->entries) described.entries.emplace_back(key, WithDescriptors(item));
    return described;
}

}    // namespace game

engine::Value engine::Codec<game::ExtraParams>::Write(const game::ExtraParams& from) {
    Value written = static_cast<const Value&>(from);
    if (auto* dictionary = std::get_if<Dictionary>(&written))
        for (auto& [key, value] : dictionary->entries) value = game::WithDescriptors(value);
    return written;
}

void engine::Codec<game::ExtraParams>::Read(const Value& from, game::ExtraParams& to, Problems&, const std::string&) {
    to = game::WithoutDescriptors(from);
}
