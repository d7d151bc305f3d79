#pragma once

namespace game {

// The template that all boards are made from, and those of cells, borders and walls. The sets below catalogue/board name
// them by these paths.
void RegisterBoard();

}    // namespace game
