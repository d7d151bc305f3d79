#pragma once

#include "data/Engine.h"
#include "engine/drawing/Pixels.h"
#include "engine/drawing/Sprite.h"
#include "engine/scene/MemoryReturn.h"
#include "engine/scene/SceneObject.h"

#include <future>
#include <map>

namespace game {

struct DogLook;

// A sitting dog on a transparent square. Its meshes take many frames to make, so a thread does that; until it is done,
// what need not be exact is a picture of another size, or none.
class DogPortrait : public Sprite {
public:
    explicit DogPortrait(const DogLook& look) : look(look) { size = {256, 256}; }

    const Pixels* Render(Vector2 wanted, float scale, bool exact) const override;

private:
    struct Sitter {
        std::unique_ptr<SceneObject> dog;
        std::future<void> meshes;    // nobody else touches them until it is ready
    };

    const Pixels* OfSide(int side, bool waits) const;
    Sitter Seat(int side) const;
    void KeepOnlySmall();

    const DogLook& look;
    mutable std::map<int, Sitter> sitters;    // both by the pictures' sides, which are powers of two
    mutable std::map<int, Pixels> renderings;
    Connection returning = MemoryReturn::OnReturning.Subscribe(this, &DogPortrait::KeepOnlySmall);
};

}    // namespace game
