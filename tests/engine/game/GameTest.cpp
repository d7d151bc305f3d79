#include "engine/game/Game.h"
#include "engine/base/Process.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Scenes.h"

#include <gmock/gmock.h>
#include <SDL.h>

namespace engine {

TEST(Windows, ShowAYardThatNobodyPlaysHalfAsOftenButAnswerATouchAtOnce) {
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    auto push = [](SDL_Event event) { SDL_PushEvent(&event); };
    std::vector<float> untouched, touched;    // seconds for each frame
    Connection watching;
    RunGame({.width = 100, .height = 100, .frames = 16}, [&] {
        The<Scenes>().Add("Camera").Add<Camera>().drawsWithDepth = true;
        push({.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_FOCUS_LOST}});
        watching = Process::Current().OnFrameBegins.Subscribe([&] {
            auto& clock = The<Clock>();
            if (clock.Frame() > 2) (clock.Frame() > 9 ? touched : untouched).push_back(clock.RealDelta());
            if (clock.Frame() > 8) push({.wheel = {.type = SDL_MOUSEWHEEL}});
        });
    });
    EXPECT_GT(std::ranges::min(untouched), 0.03f);
    EXPECT_LT(std::ranges::min(touched), 0.03f);
}

}    // namespace engine
