#pragma once

namespace game {

// The scene "HomeResort2D" and the templates that it needs. All that stands still lies below "Scenery".
void RegisterYard();

}    // namespace game
