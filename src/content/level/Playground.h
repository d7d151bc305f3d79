#pragma once

namespace game {

// The scene in which levels are played, and the cache of their goals.
void RegisterPlayground();

}    // namespace game
