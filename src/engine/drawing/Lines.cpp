#include "Lines.h"

#include "engine/base/Process.h"
#include "engine/base/Strings.h"

#include <charconv>

namespace engine {

namespace {

// Reads a text from its start to its end, and puts every word where it belongs.
class Setter {
public:
    Setter(const TextStyle& style, float width, float scale)
        : width(style.wraps ? width : 0),
          scale(scale),
          outline(style.outlineWidth * scale) {
        result.scale = scale;
        looks.push_back({{style.font, false, false, style.size * scale}, style.colour, {}});
        StartLine();
    }

    Lines Set(std::string_view content) {
        while (!content.empty()) {
            auto end = content.find_first_of("<\n");
            AddWords(content.substr(0, end));
            content.remove_prefix(std::min(end, content.size()));
            if (content.empty()) break;
            if (content[0] == '\n') {
                StartLine();
                content.remove_prefix(1);
                continue;
            }
            auto close = content.find('>');
            if (close != content.npos && Obey(content.substr(1, close - 1))) {
                content.remove_prefix(close + 1);
            } else {
                AddWords("<");
                content.remove_prefix(1);
            }
        }
        for (auto& line : result.lines) {
            result.size.x = std::max(result.size.x, line.width);
            result.size.y += line.height;
        }
        return std::move(result);
    }

private:
    struct Look {
        Lettering lettering;
        Colour colour;
        std::string tag;    // that it began with
    };

    // Does what a tag says. False when it is none of ours.
    bool Obey(std::string_view tag) {
        if (tag == "br") {
            StartLine();
            return true;
        }
        if (tag.starts_with('/')) {
            for (std::size_t i = looks.size() - 1; i > 0; --i)
                if (looks[i].tag == tag.substr(1)) {
                    looks.resize(i);
                    return true;
                }
            return false;
        }
        auto equals = tag.find('=');
        auto name = tag.substr(0, equals);
        auto value = equals == tag.npos ? std::string_view() : tag.substr(equals + 1);
        auto look = looks.back();
        look.tag = name;
        if (tag == "b") look.lettering.bold = true;
        else if (tag == "i") look.lettering.italic = true;
        else if (auto size = ParseNumber(value); name == "size" && size && *size > 0)
            look.lettering.size = static_cast<float>(*size) * scale;
        else if (std::uint32_t rgb; name == "color" && value.size() == 7 && value[0] == '#' &&
                                    std::from_chars(&value[1], &value[1] + 6, rgb, 16).ptr == &value[1] + 6)
            look.colour = Colour::Hex(rgb);
        else return false;
        looks.push_back(look);
        return true;
    }

    void StartLine() {
        auto& line = result.lines.emplace_back();
        Heighten(line);
        x = 0;
    }

    void Heighten(Lines::Line& line) {
        auto& lettering = looks.back().lettering;
        line.height = std::max(line.height, lettering.size);
        line.ascent = std::max(line.ascent, The<Fonts>().Ascent(lettering));
    }

    void AddWords(std::string_view text) {
        while (!text.empty()) {
            auto blanks = text.find(' '), next = text.find_first_not_of(' ', blanks);
            AddWord(text.substr(0, blanks), text.substr(0, next));
            text.remove_prefix(std::min(next, text.size()));
        }
    }

    void AddWord(std::string_view word, std::string_view withBlanks) {
        auto& look = looks.back();
        float length = word.empty() ? 0 : The<Fonts>().Width(std::string(word), look.lettering);
        auto& runs = result.lines.back().runs;
        if (width > 0 && x + length > width + 0.01f && !runs.empty() && runs.back().text.ends_with(' ')) StartLine();

        auto& line = result.lines.back();
        // An outline fills part of the gap behind its word, so outlined words are runs of their own with wider gaps.
        bool goesOn = outline == 0 && !line.runs.empty() && line.runs.back().lettering == look.lettering &&
                      line.runs.back().colour == look.colour;
        if (!goesOn) {
            line.runs.push_back({{}, look.lettering, look.colour});
            Heighten(line);
        }
        auto& run = line.runs.back();
        if (!word.empty()) line.width = x + length;
        run.text += withBlanks;
        float before = std::exchange(run.width, The<Fonts>().Width(run.text, run.lettering));
        if (word.size() < withBlanks.size()) run.width += outline;
        x += run.width - before;
    }

    float width, scale, outline;
    std::vector<Look> looks;    // the innermost last
    Lines result;
    float x = 0;    // where the next word begins
};

}    // namespace

Lines Lines::Set(std::string_view content, const TextStyle& style, float width, float scale) {
    return Setter(style, width, scale).Set(content);
}

// Moves words down until the lines are about equally wide.
static void Balance(Lines& lines, std::string_view content, const TextStyle& style) {
    float total = 0, widest = lines.size.x;
    for (auto& line : lines.lines) total += line.width;
    float tooNarrow = total / static_cast<float>(lines.lines.size());
    for (int step = 0; step < 5 && widest - tooNarrow > 1; ++step) {
        float width = Mix(tooNarrow, widest, 0.5f);
        auto narrower = Lines::Set(content, style, width, lines.scale);
        if (narrower.lines.size() > lines.lines.size() || narrower.size.x > width + 0.01f ||
            narrower.size.y > lines.size.y + 0.01f) {
            tooNarrow = width;
        } else {
            widest = narrower.size.x;
            lines = std::move(narrower);
        }
    }
}

Lines Lines::Fit(std::string_view content, const TextStyle& style, Vector2 area) {
    auto lines = Set(content, style, area.x);
    auto fits = [&] { return lines.size.x <= area.x + 0.01f && lines.size.y <= area.y + 0.01f; };
    // In steps of 4 %: nobody sees the difference, and texts share the same few sizes of letters.
    if (style.shrinks && area.x > 0 && area.y > 0)
        for (float scale = 0.96f; scale > 0.1f && !fits(); scale *= 0.96f) lines = Set(content, style, area.x, scale);
    // A centred text looks broken with a word or two left over for its last line.
    bool isCentred = style.wraps && area.x > 0 && style.align.x == 0.5f;
    if (isCentred && lines.lines.back().width < lines.size.x / 2) Balance(lines, content, style);
    return lines;
}

}    // namespace engine
