#pragma once

namespace game {

// The scene "HomeResort2D" and the templates that it needs. In it, "New Dog Spawn" marks where an adopted dog appears,
// and all that stands still lies below "Scenery".
void RegisterYard();

}    // namespace game
