#include "Visual.h"

#include "engine/base/Process.h"

#include <string>

namespace engine {

// Layers are counted from "Default", so those below it have negative numbers.
struct LayerNames {
    std::vector<std::string> names{"Default"};
    int before = 0;
};

SortingLayer::SortingLayer(std::string_view name) {
    auto& [names, before] = The<LayerNames>();
    auto place = std::ranges::find(names, name);
    index = static_cast<int>(place - names.begin()) - before;
    if (place == names.end()) names.emplace_back(name);
}

void SortingLayer::SetOrder(std::initializer_list<std::string_view> order) {
    auto& [names, before] = The<LayerNames>();
    names.assign(order.begin(), order.end());
    auto place = std::ranges::find(names, "Default");
    if (place == names.end()) place = names.insert(names.begin(), "Default");
    before = static_cast<int>(place - names.begin());
}

}    // namespace engine
