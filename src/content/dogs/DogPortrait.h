#pragma once

#include "data/Engine.h"
#include "engine/drawing/Pixels.h"
#include "engine/drawing/Sprite.h"
#include "engine/scene/MemoryReturn.h"

#include <map>

namespace game {

struct DogLook;

// A sitting dog on a transparent square. Until the wanted size has been drawn, whoever doesn't ask for it exactly gets
// a picture of another size, or none.
class DogPortrait : public Sprite {
public:
    explicit DogPortrait(const DogLook& look) : look(look) { size = {256, 256}; }

    const Pixels* Render(Vector2 wanted, float scale, bool exact) const override;

private:
    struct Sitting;
    struct Studio;

    const Pixels* Find(int side) const;
    void KeepOnlySmall();

    const DogLook& look;
    mutable std::map<int, Pixels> renderings;    // by their sides, which are powers of two
    Connection returning = MemoryReturn::OnReturning.Subscribe(this, &DogPortrait::KeepOnlySmall);
};

}    // namespace game
