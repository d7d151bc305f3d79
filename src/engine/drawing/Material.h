#pragma once

#include "engine/base/Object.h"

#include <map>
#include <string>
#include <string_view>

namespace engine {

// The named values of one renderer. It has those that were set once; others read as 0.
class Material : public Object {
public:
    bool IsEmpty() const { return values.empty(); }
    bool Has(std::string_view name) const { return values.contains(name); }
    float Float(std::string_view name) const {
        auto found = values.find(name);
        return found == values.end() ? 0 : found->second;
    }
    void Float(std::string_view name, float value) { values.insert_or_assign(std::string(name), value); }
    int Int(std::string_view name) const { return static_cast<int>(Float(name)); }
    void Int(std::string_view name, int value) { Float(name, static_cast<float>(value)); }

private:
    std::map<std::string, float, std::less<>> values;
};

}    // namespace engine
