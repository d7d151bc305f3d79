#pragma once

namespace game {

// The scene in which levels are played, and the panels at their end.
void RegisterPlayground();

}    // namespace game
