#pragma once

#include "data/Engine.h"
#include "engine/base/Record.h"

namespace game {

// A record's dictionary of plain values. Nothing declares what its values are, so in a file the lists and dictionaries
// among them say it themselves: {"$type":"List, Core","$values":[1,2]} and {"$type":"Dictionary, Core","x":1}.
struct ExtraParams : Value {
    ExtraParams(Value value = {}) : Value(std::move(value)) {}
    ExtraParams(Dictionary params) : Value(std::move(params)) {}
};

// The plain values without their "$type" and "$values". Lists and dictionaries that have none stay as they are.
Value WithoutDescriptors(const Value& params);

}    // namespace game

template<> struct engine::Codec<game::ExtraParams> {
    static Value Write(const game::ExtraParams& from);
    static void Read(const Value& from, game::ExtraParams& to, Problems& problems, const std::string& place);
};
