#pragma once

#include "engine/drawing/Fingerprint.h"
#include "engine/drawing/Surface.h"

#include <vector>

namespace engine {

// A surface that only notes what is drawn on it: to see where that lands and how it differs from an earlier frame, and
// then to draw as much of it as is needed.
class Recording : public Surface {
public:
    void Begin(Box whole);    // anew

    void Clip(Box area) override { clip = area.Common(whole); }
    void Fill(Box area, Colour colour) override;
    void Copy(const Pixels& pixels, Box part, int x, int y, Colour tint) override;
    void Draw(std::span<const Corner> corners, std::span<const int> indices, const Pixels* pixels) override;

    bool Touches(Box area) const;
    // A few areas that don't overlap. Outside them both recordings give the same picture.
    std::vector<Box> ChangesSince(const Recording& earlier) const;

    // Pictures are not copied, so it is spoilt when one of them has changed or gone since it was drawn.
    bool IsSpoilt() const;
    void Replay(Surface& surface, Box area) const;

private:
    enum class Kind { Fill, Copy, Draw };
    struct Call {
        Kind kind;
        Box bounds;    // within the clip of that moment
        Colour colour;
        Box part;    // of the picture: what comes to lie on the bounds
        std::size_t firstCorner = 0, cornerCount = 0, firstIndex = 0, indexCount = 0;
        Ref<const Pixels> pixels;
        int revision = 0;
        Fingerprint fingerprint;

        bool IsSpoilt() const { return pixels.Id() != 0 && (!pixels || pixels->revision != revision); }
    };
    Call* Add(Kind kind, Box area, const Pixels* pixels, Colour colour);    // none where nothing of it would be seen

    Box whole, clip;
    std::vector<Call> calls;
    std::vector<Corner> allCorners;
    std::vector<int> allIndices;
};

}    // namespace engine
