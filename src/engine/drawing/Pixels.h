#pragma once

#include "engine/base/Math.h"
#include "engine/base/Object.h"

#include <cstdint>
#include <filesystem>
#include <vector>

namespace engine {

// A picture in memory, from its upper left corner: 0xAARRGGBB, the colours multiplied by their opacity.
class Pixels : public Object {
public:
    Pixels() = default;
    Pixels(int width, int height) { Resize(width, height); }
    void Resize(int newWidth, int newHeight);    // and clears it

    std::uint32_t* Row(int y) { return colours.data() + static_cast<std::size_t>(y) * width; }
    const std::uint32_t* Row(int y) const { return colours.data() + static_cast<std::size_t>(y) * width; }
    Colour At(int x, int y) const;    // not multiplied by its opacity

    // Every new pixel is the mean of what it covers.
    Pixels Resized(int newWidth, int newHeight) const;
    bool Save(const std::filesystem::path& png) const;

    int width = 0, height = 0;
    std::vector<std::uint32_t> colours;
    bool isOpaque = false;    // a promise of its maker, which makes it quicker to draw
    int revision = 0;         // counts its changes since it was first drawn
};

}    // namespace engine
