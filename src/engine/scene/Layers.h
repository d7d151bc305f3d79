#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Names for the small numbers that tell what a ray hits and what a camera sees: The<Layers>(). At most 32.
class Layers {
public:
    int Index(std::string_view name);    // a new name gets the next number
    std::string_view Name(int index) const { return names.at(static_cast<std::size_t>(index)); }
    std::uint32_t Mask(std::string_view name) { return 1u << Index(name); }

    static constexpr std::uint32_t all = ~0u;

private:
    std::vector<std::string> names{"Default", "UI"};
};

}    // namespace engine
