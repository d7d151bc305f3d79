#pragma once

namespace game {

class BH_LayeredBoardPieceView;

// The template that all boards are made from, and those of cells, borders and walls. The sets below catalogue/board name
// them by these paths.
void RegisterBoard();

void DressCell(BH_LayeredBoardPieceView& view);    // with what the views of all cells have

}    // namespace game
