#pragma once

namespace game {

// Registers the templates of what is made once and outlasts all scenes.
void RegisterPersistentObjects();

}    // namespace game
