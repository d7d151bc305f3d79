#pragma once

namespace game {

// The templates of a new player's two tutorials: the first dog, and its house.
void RegisterFirstTutorials();

}    // namespace game
