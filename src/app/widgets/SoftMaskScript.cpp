#include "SoftMaskScript.h"

#include "engine/ui/Dispatcher.h"

#include <array>

namespace game {

void SoftMaskScript::UpdateMask() {
    window.reset();
    coversEverything = false;
    auto* canvas = MaskArea ? MaskArea->Host().FindAbove<Canvas>() : nullptr;
    if (!canvas) return;
    auto corners = MaskArea->WorldCorners();
    auto toOwn = [&](Vector3 world) { return ToElement(Host(), canvas->ToScreen(world)); };
    float margin = static_cast<float>(sizeIncrement) / 2;
    window = Rect::Between(toOwn(corners[0]) - Vector2(margin, margin), toOwn(corners[2]) + Vector2(margin, margin));
}

void SoftMaskScript::SetDataToShowEntireScreenOverlay() {
    window.reset();
    coversEverything = true;
}

void SoftMaskScript::OnLateFrame() {
    if (active && !coversEverything) UpdateMask();
}

// Frees the pixels of the window: a large one takes megabytes.
void SoftMaskScript::OnDisable() {
    rest.pixels.colours = {};
    restMadeOf = {};
}

void SoftMaskScript::MakeRest(const Pixels& shape) const {
    std::tuple madeOf(shape.Id(), shape.revision, CutOff, HardBlend, FlipAlphaMask);
    if (std::exchange(restMadeOf, madeOf) == madeOf) return;
    ++rest.pixels.revision;
    rest.pixels.Resize(shape.width, shape.height);
    rest.size = {static_cast<float>(shape.width), static_cast<float>(shape.height)};
    std::ranges::transform(shape.colours, rest.pixels.colours.begin(), [&](std::uint32_t colour) {
        auto opacity = colour >> 24;
        if (FlipAlphaMask) opacity = 255 - opacity;
        if (static_cast<float>(opacity) <= CutOff * 255) opacity = 0;
        else if (HardBlend) opacity = 255;
        return (255 - opacity) * 0x01010101;    // white
    });
}

// The window and what lies around it are triangles with common edges, so nothing shines through between them.
void SoftMaskScript::Draw(Painter& painter, const Area& area) const {
    static constexpr std::array corners{at::bottomLeft, at::topLeft, at::topRight, at::bottomRight};
    auto place = area.Host().ToWorld();
    auto whole = area.LocalRect();
    auto seen = window && AlphaMask ? window->Common(whole) : Rect();
    bool hasWindow = seen.size.x > 0 && seen.size.y > 0;
    if (!hasWindow) seen = {whole.position, {}};

    float scale = painter.Scale(place);
    auto* shape = hasWindow ? AlphaMask->Render(window->size * scale, scale, painter.exact) : nullptr;
    if (shape) MakeRest(*shape);

    std::array<Vertex, 8> vertices;    // the layer's corners, then the window's
    std::vector<int> around;
    for (int i = 0, next = 1; i < 4; ++i, next = (next + 1) % 4) {
        Vector2 corner = seen.At(corners[i]), inShape;
        if (shape) {
            auto way = corner - window->position;
            inShape = {way.x / window->size.x, way.y / window->size.y};
        }
        vertices[i] = {whole.At(corners[i]), colour, inShape};
        vertices[i + 4] = {corner, colour, inShape};
        around.insert(around.end(), {i, next, next + 4, i, next + 4, i + 4});
    }
    painter.Draw(vertices, around, place, shape && DontClipMaskScalingRect ? &rest : nullptr);
    if (shape) painter.Draw(vertices, std::array{4, 5, 6, 4, 6, 7}, place, &rest);
}

}    // namespace game
