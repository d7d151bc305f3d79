#include "Pixels.h"

#include "engine/base/Log.h"

#include <SDL_image.h>

#include <array>

namespace engine {

void Pixels::Resize(int newWidth, int newHeight) {
    width = newWidth;
    height = newHeight;
    colours.assign(static_cast<std::size_t>(width) * height, 0);
}

Colour Pixels::At(int x, int y) const {
    std::uint32_t colour = Row(y)[x];
    float alpha = static_cast<float>(colour >> 24);
    if (alpha == 0) return {0, 0, 0, 0};
    auto channel = [&](int shift) { return static_cast<float>(colour >> shift & 255) / alpha; };
    return {channel(16), channel(8), channel(0), alpha / 255};
}

// One line of pixels, resized. Lines lie `step` pixels apart in memory.
static void ResizeLine(const std::uint32_t* from, int fromCount, std::uint32_t* to, int toCount, int fromStep,
                       int toStep) {
    float ratio = static_cast<float>(fromCount) / static_cast<float>(toCount);
    for (int i = 0; i < toCount; ++i) {
        float start = static_cast<float>(i) * ratio, end = std::min(start + ratio, static_cast<float>(fromCount));
        std::array<float, 4> sum{};
        for (int j = static_cast<int>(start); j < fromCount && static_cast<float>(j) < end; ++j) {
            float covered = std::min(end, static_cast<float>(j + 1)) - std::max(start, static_cast<float>(j));
            std::uint32_t colour = from[static_cast<std::ptrdiff_t>(j) * fromStep];
            for (std::size_t c = 0; c < 4; ++c) sum[c] += covered * static_cast<float>(colour >> (8 * c) & 255);
        }
        std::uint32_t mean = 0;
        for (std::size_t c = 0; c < 4; ++c) mean |= static_cast<std::uint32_t>(sum[c] / ratio + 0.5f) << (8 * c);
        to[static_cast<std::ptrdiff_t>(i) * toStep] = mean;
    }
}

Pixels Pixels::Resized(int newWidth, int newHeight) const {
    Pixels narrow(newWidth, height), result(newWidth, newHeight);
    for (int y = 0; y < height; ++y) ResizeLine(Row(y), width, narrow.Row(y), newWidth, 1, 1);
    for (int x = 0; x < newWidth; ++x)
        ResizeLine(narrow.Row(0) + x, height, result.Row(0) + x, newHeight, newWidth, newWidth);
    return result;
}

bool Pixels::Save(const std::filesystem::path& png) const {
    std::error_code error;
    if (png.has_parent_path()) std::filesystem::create_directories(png.parent_path(), error);
    auto* surface = SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_ARGB8888);
    bool saved = surface != nullptr;
    if (surface) {
        for (int y = 0; y < height; ++y) {
            auto* row = reinterpret_cast<std::uint32_t*>(static_cast<char*>(surface->pixels) + y * surface->pitch);
            for (int x = 0; x < width; ++x) {
                auto colour = At(x, y);
                auto byte = [](float part) { return static_cast<std::uint32_t>(part * 255 + 0.5f); };
                row[x] = byte(colour.a) << 24 | byte(colour.r) << 16 | byte(colour.g) << 8 | byte(colour.b);
            }
        }
        saved = IMG_SavePNG(surface, png.c_str()) == 0;
        SDL_FreeSurface(surface);
    }
    if (!saved) LogError("[Drawing] Can't write " + png.string() + ": " + SDL_GetError());
    return saved;
}

}    // namespace engine
