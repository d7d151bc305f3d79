#include "SoftMaskScript.h"

#include "engine/ui/Dispatcher.h"

#include <array>

namespace game {

void SoftMaskScript::UpdateMask() {
    window.reset();
    auto* canvas = MaskArea ? MaskArea->Host().FindAbove<Canvas>() : nullptr;
    if (!canvas) return;
    auto corners = MaskArea->WorldCorners();
    auto toOwn = [&](Vector3 world) { return ToElement(Host(), canvas->ToScreen(world)); };
    float margin = static_cast<float>(sizeIncrement) / 2;
    window = Rect::Between(toOwn(corners[0]) - Vector2(margin, margin), toOwn(corners[2]) + Vector2(margin, margin));
}

void SoftMaskScript::SetDataToShowEntireScreenOverlay() {
    CutOff = 1;
    UpdateMask();
}

void SoftMaskScript::OnLateFrame() {
    if (active) UpdateMask();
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

    std::array<Vertex, 8> around;
    std::vector<int> indices;
    for (int i = 0, next = 1; i < 4; ++i, next = (next + 1) % 4) {
        around[i] = {whole.At(corners[i]), colour, {}};
        around[i + 4] = {seen.At(corners[i]), colour, {}};
        indices.insert(indices.end(), {i, next, next + 4, i, next + 4, i + 4});
    }
    painter.Draw(around, indices, place);
    if (!hasWindow) return;

    float scale = painter.Scale(place);
    auto* shape = AlphaMask->Render(window->size * scale, scale, painter.exact);
    if (!shape) return;
    MakeRest(*shape);
    std::array<Vertex, 4> inside;
    for (int i = 0; i < 4; ++i) {
        auto corner = around[i + 4].position, way = corner - window->position;
        inside[i] = {corner, colour, {way.x / window->size.x, way.y / window->size.y}};
    }
    painter.Draw(inside, std::array{0, 1, 2, 0, 2, 3}, place, &rest);
}

}    // namespace game
