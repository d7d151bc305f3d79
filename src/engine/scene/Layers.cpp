#include "Layers.h"

#include <stdexcept>

namespace engine {

int Layers::Index(std::string_view name) {
    auto known = std::ranges::find(names, name);
    if (known == names.end()) {
        if (names.size() == 32) throw std::length_error("there are 32 layers already");
        known = names.emplace(known, name);
    }
    return static_cast<int>(known - names.begin());
}

}    // namespace engine
