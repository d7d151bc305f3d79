#pragma once

#include "engine/drawing/Fonts.h"
#include "engine/drawing/Text.h"

#include <vector>

namespace engine {

// A text set in lines: where each run of equal letters stands. Lengths are in the text's own units.
struct Lines {
    struct Run {
        std::string text;
        Lettering lettering;
        Colour colour;
        float width = 0;
    };
    struct Line {
        std::vector<Run> runs;
        float width = 0;     // without blanks at its end
        float height = 0;    // that of its largest letters
        float ascent = 0;
    };
    std::vector<Line> lines;
    Vector2 size;
    float scale = 1;    // how much smaller than its style it was made

    // Sets a text in lines of this width, or at 0 as wide as it wants. All sizes are multiplied by the scale.
    static Lines Set(std::string_view content, const TextStyle& style, float width, float scale = 1);
    // Sets a text into an area, shrunk until it fits if the style says so. A centred text leaves no short last line.
    static Lines Fit(std::string_view content, const TextStyle& style, Vector2 area);
};

}    // namespace engine
