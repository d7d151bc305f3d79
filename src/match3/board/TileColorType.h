#pragma once

namespace game {

// Stored by number in level files. None is the colour of tiles that take no part in colour matching.
enum class TileColorType { None, Pink, White, Blue, Yellow, Red, Green, Count };

}    // namespace game
