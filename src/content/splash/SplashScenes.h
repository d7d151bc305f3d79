#pragma once

namespace game {

// The splash screen, and the way from one scene to the next.
void RegisterSplashScenes();

}    // namespace game
