#include "WindowRim.h"

#include "engine/base/Clock.h"
#include "engine/base/Process.h"

namespace game {

// The rim is brightest where the shape is half opaque.
void WindowRim::Trace(const Pixels& shape) const {
    std::pair source(shape.Id(), shape.revision);
    if (std::exchange(tracedFrom, source) == source) return;
    ++rim.pixels.revision;
    rim.pixels.Resize(shape.width, shape.height);
    rim.size = {static_cast<float>(shape.width), static_cast<float>(shape.height)};
    std::ranges::transform(shape.colours, rim.pixels.colours.begin(), [](std::uint32_t pixel) {
        auto opacity = pixel >> 24;
        return std::min(opacity * (255 - opacity) / 40, 255u) * 0x01010101;
    });
}

void WindowRim::Draw(Painter& painter, const Area& area) const {
    auto& mask = Host().Need<SoftMaskScript>();
    auto& window = mask.Window();
    auto place = area.Host().ToWorld();
    float scale = painter.Scale(place);
    auto* shape =
        window && mask.AlphaMask ? mask.AlphaMask->Render(window->size * scale, scale, painter.exact) : nullptr;
    if (!shape) return;
    Trace(*shape);
    auto breath = static_cast<float>(std::sin(The<Clock>().Now() * 4));
    painter.Draw(rim, place, *window, Mix(colour, Colour(), 0.3f + 0.3f * breath));
}

}    // namespace game
