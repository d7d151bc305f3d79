#pragma once

#include "engine/drawing/Lanes.h"
#include "engine/drawing/Surface.h"

#include <vector>

namespace engine {

// A value for each sample of some pixels. A pixel has 2 x 2 samples, whose mean makes its edges smooth.
template<class Value> class Samples {
public:
    // Sets the area alone: the values are left from earlier use.
    void Cover(Box area) {
        pixels = area;
        auto needed = static_cast<std::size_t>(Count() + 2 * Margin());
        if (values.size() < needed) values.resize(needed);
    }
    void Cover(Box area, Value value) {
        Cover(area);
        std::fill_n(values.data(), Count() + 2 * Margin(), value);
    }

    Box Area() const { return pixels; }
    int Width() const { return 2 * pixels.Width(); }
    int Height() const { return 2 * pixels.Height(); }
    int Count() const { return Width() * Height(); }

    // Rows follow each other without a gap. Before the first and after the last is room for a row and a step of lanes.
    Value* Row(int y) { return values.data() + Margin() + y * Width(); }
    const Value* Row(int y) const { return values.data() + Margin() + y * Width(); }
    // The first sample of a pixel, whose x and y are counted as in Area().
    Value* At(int x, int y) { return Row(2 * (y - pixels.top)) + 2 * (x - pixels.left); }
    const Value* At(int x, int y) const { return Row(2 * (y - pixels.top)) + 2 * (x - pixels.left); }

    std::size_t Bytes() const { return values.size() * sizeof(Value); }

private:
    int Margin() const { return Width() + 16; }

    Box pixels;
    std::vector<Value> values;
};

// Makes pixels, four at a time, of two rows of samples.
inline void Average(const std::uint32_t* upper, const std::uint32_t* lower, std::uint32_t* pixels, int count) {
    auto mean = [](FourInts a, FourInts b) {
        using Bytes = std::uint8_t __attribute__((vector_size(16)));
        using Wide = std::uint16_t __attribute__((vector_size(32)));
        Wide sum = __builtin_convertvector(Bytes(a), Wide) + __builtin_convertvector(Bytes(b), Wide);
        return FourInts(__builtin_convertvector((sum + 1) >> 1, Bytes));
    };
    for (int x = 0; x < count; x += 4, upper += 8, lower += 8) {
        auto first = mean(LoadLanes<FourInts>(upper), LoadLanes<FourInts>(lower));
        auto second = mean(LoadLanes<FourInts>(upper + 4), LoadLanes<FourInts>(lower + 4));
        StoreLanes(mean(__builtin_shufflevector(first, second, 0, 2, 4, 6),
                        __builtin_shufflevector(first, second, 1, 3, 5, 7)),
                   pixels + x);
    }
}

// Eight colours that are worked on side by side.
struct EightColours {
    static EightColours Load(const std::uint32_t* from) {
        return {LoadLanes<FourInts>(from), LoadLanes<FourInts>(from + 4)};
    }
    // Puts each colour together from its lower and its upper 16 bits.
    static EightColours Of(EightShorts greenBlue, EightShorts alphaRed) {
        return {FourInts(__builtin_shufflevector(greenBlue, alphaRed, 0, 8, 1, 9, 2, 10, 3, 11)),
                FourInts(__builtin_shufflevector(greenBlue, alphaRed, 4, 12, 5, 13, 6, 14, 7, 15))};
    }
    // Keeps these colours in the lanes where the comparison held, and takes the others elsewhere.
    EightColours Where(EightShorts held, EightColours others) const {
        auto mask = Of(held, held);
        return {(first & mask.first) | (others.first & ~mask.first),
                (second & mask.second) | (others.second & ~mask.second)};
    }
    void Store(std::uint32_t* to) const {
        StoreLanes(first, to);
        StoreLanes(second, to + 4);
    }

    FourInts first, second;
};

}    // namespace engine
