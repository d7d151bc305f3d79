#pragma once

#include "data/Engine.h"

namespace engine {
class Area;
class Camera;
class Canvas;
class Scene;
}    // namespace engine

namespace game {

// The scenes that are shown while the game starts.
void RegisterStartScenes();

// Camera, background and logo, for the presenter that places them. The splash screen has them too, so that the start
// screen seems to turn into it.
struct StartPicture {
    Camera& camera;
    Canvas& canvas;
    Area& background;
    Area& logo;
};
StartPicture AddStartPicture(Scene& scene);

}    // namespace game
