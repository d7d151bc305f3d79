#include "PunchScaleTextAnimation.h"

#include "engine/base/Process.h"
#include "engine/drawing/Lines.h"
#include "engine/motion/Moves.h"

namespace game {

static std::size_t LengthOfFirst(std::string_view text) {    // in bytes
    std::size_t length = 1;
    while (length < text.size() && (text[length] & 0xc0) == 0x80) ++length;
    return length;
}

// A label for every letter, each where it stands in the whole text.
static std::vector<Label*> AddLetters(const Area& parent, const Label& text) {
    std::vector<Label*> letters;
    auto rect = parent.LocalRect();
    auto whole = text.style;
    whole.colour = text.colour;
    auto lines = Lines::Fit(text.text, whole, rect.size);
    auto align = whole.align;
    float top = Mix(rect.Min().y, rect.Max().y - lines.size.y, align.y) + lines.size.y;
    for (auto& line : lines.lines) {
        float left = Mix(rect.Min().x, rect.Max().x - line.width, align.x);
        for (auto& run : line.runs) {
            auto style = whole;
            style.size = run.lettering.size;
            style.align = at::centre;
            style.wraps = style.shrinks = false;
            float middle = top - line.ascent + The<Fonts>().Ascent(run.lettering) - run.lettering.size / 2;
            for (std::size_t start = 0, end; start < run.text.size(); start = end) {
                end = start + LengthOfFirst(std::string_view(run.text).substr(start));
                auto letter = run.text.substr(start, end - start);
                if (letter == " ") continue;
                float right = left + The<Fonts>().Width(run.text.substr(0, end), run.lettering);
                float width = The<Fonts>().Width(letter, run.lettering);
                auto& label = AddLabel(parent, letter, letter, style);
                label.colour = run.colour.WithAlpha(text.colour.a);
                label.PlaceAt(at::centre, Vector2(right - width / 2, middle) - rect.Centre(),
                              {width, run.lettering.size});
                letters.push_back(&label);
            }
            left += run.width;
        }
        top -= line.height;
    }
    return letters;
}

void PunchScaleTextAnimation::PerformAnimation() {
    ShowWhole();
    auto& text = Host().Need<Label>();
    auto& stage = AddElement(*this, "letters").Fill();
    letters = &stage.Host();
    Sequence sequence;
    Vector3 growth = Vector3{1, 1, 0} * punch;
    double start = 0;
    for (auto* letter : AddLetters(stage, text)) {
        sequence.Insert(start, PunchScale(letter->Host(), growth, time, vibrato, elasticity));
        start += insertTime;
    }
    text.Enabled(false);
    tween = std::move(sequence).Target(*this).OnComplete([this] { ShowWhole(); });
}

void PunchScaleTextAnimation::ShowWhole() {
    tween.Kill();
    if (!letters) return;
    letters->Destroy();
    letters = nullptr;
    Host().Need<Label>().Enabled(true);
}

void PunchScaleTextAnimation::OnFrame() {
    if (waitForTransformation || std::exchange(tweenRun, true)) return;
    PerformAnimation();
}

void PunchScaleTextAnimation::OnDisable() { ShowWhole(); }

}    // namespace game
