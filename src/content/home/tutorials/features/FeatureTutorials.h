#pragma once

namespace game {

// The templates of the home tutorials that each introduce one feature.
void RegisterFeatureTutorials();

}    // namespace game
