#pragma once

#include "engine/drawing/Drawing.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/Surface.h"
#include "tests/content/popups/PopupStage.h"

namespace game {

// The stage on a screen without a graphics card, on which every frame is drawn whole.
struct DrawnStage : PopupStage {
    explicit DrawnStage(Place place) : PopupStage(place) { Draw(30); }

    void Draw(int frames) {
        for (int frame = 0; frame < frames; ++frame) {
            process.RunFrames(1);
            The<Drawing>().DrawScenes(surface, {1280, 720}, false);
            The<Sprites>().Tidy();
        }
    }

    Pixels pixels{1280, 720};
    SoftwareSurface surface{pixels};
};

}    // namespace game
