#pragma once

#include "engine/base/Process.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/Surface.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Scenes.h"

#include <benchmark/benchmark.h>

namespace engine {

// A screen of 1280 x 720 without a graphics card.
struct SoftwareScreen {
    SoftwareScreen() {
        auto& camera = The<Scenes>().Add("Camera").Add<Camera>();
        camera.size = 3.6f;
        camera.clears = true;
    }
    void Draw() {
        process.RunFrame(1 / 60.0);
        The<Drawing>().DrawScenes(surface, {1280, 720}, false);
        benchmark::DoNotOptimize(pixels.colours.data());
    }

    // To look at what was measured, with PICTURES=FOLDER as for the tests.
    void SavePicture(const std::string& name) const {
        if (auto* folder = std::getenv("PICTURES")) pixels.Save(folder + ("/" + name + ".png"));
    }

    Process process;
    Pixels pixels{1280, 720};
    SoftwareSurface surface{pixels};
};

}    // namespace engine
