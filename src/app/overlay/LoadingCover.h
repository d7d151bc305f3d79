#pragma once

#include "data/Engine.h"
#include "engine/drawing/Material.h"
#include "engine/ui/Canvas.h"

namespace game {

// A curtain with paw prints that closes in a circle around its centre. Its material's "_Effect" says how far: 0 is open,
// 1 closed.
class LoadingCover : public Graphic {
public:
    void Draw(Painter& painter, const Area& area) const override;
    void OnDisable() override;

    void Close(float effect);

    Material material;
    const Sprite* print = nullptr;
};

}    // namespace game
