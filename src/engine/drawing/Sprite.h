#pragma once

#include "engine/base/Math.h"

#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>

namespace engine {

// A picture, drawn from its SVG text at whatever size the screen needs. Sprites stay until the process ends, so plain
// pointers name them.
class Sprite {
public:
    static constexpr float pixelsPerUnit = 100;

    // Widths of the edges that keep their size when the picture is stretched, in its own pixels.
    // The file states them as data-border="left bottom right top" on its root.
    struct Border {
        float left = 0, bottom = 0, right = 0, top = 0;
        bool IsNone() const { return left == 0 && bottom == 0 && right == 0 && top == 0; }
    };

    virtual ~Sprite() = default;
    Vector2 WorldSize() const { return size / pixelsPerUnit; }

    std::string name;    // its path below assets/art, without the ending
    Vector2 size;        // of the whole picture, in its own pixels
    Border border;
};

// All pictures: The<Sprites>().
class Sprites {
public:
    Sprites();
    ~Sprites();

    // A file that is missing or broken is logged once, and a plain marker picture stands in its place.
    const Sprite* Load(std::string_view name);

    // An empty picture that a camera draws on.
    const Sprite* MakeTarget(Vector2 size);

private:
    std::unordered_map<std::string, std::unique_ptr<Sprite>> sprites;
};

}    // namespace engine
