#pragma once

namespace game {

// The splash screen, the way from one scene to the next, and what stands in the yard's and the level's place for now.
void RegisterSplashScenes();

}    // namespace game
