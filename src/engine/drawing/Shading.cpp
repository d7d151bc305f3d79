#include "Shading.h"

#include "engine/drawing/Material.h"

namespace engine {

MeshLook MeshLook::Of(const Material& own, const Material& body) {
    if (own.IsEmpty() && body.IsEmpty()) return {};
    auto value = [&](std::string_view name, float otherwise) {
        return own.Has(name) ? own.Float(name) : body.Has(name) ? body.Float(name) : otherwise;
    };
    return {std::min(value("_alpha", 1), 1.0f), value("_Locked", 0) != 0, value("_Selected", 0) != 0};
}

Colour MeshLook::Changed(Colour colour) const {
    if (isLocked) {
        float grey = 0.25f + 0.3f * (colour.r + colour.g + colour.b) / 3;
        colour = {grey, grey, grey * 1.1f, colour.a};
    }
    if (isSelected) {
        float brightness = std::max({colour.r, colour.g, colour.b});
        colour = Mix(colour, Colour{1, 0.95f, 0.6f, colour.a}, 0.08f + 0.14f * brightness);
    }
    return colour;
}

}    // namespace engine
