#pragma once

#include <string>

namespace game {

class DefaultTile;
class Match3BoardPiece;

// What the cheat panel says about the things on a board.
namespace BoardTexts {

std::string CellStatus(const Match3BoardPiece& piece, bool withSpawner, bool withHealth);    // fits on the cell
std::string Info(const Match3BoardPiece& piece);
std::string Info(const DefaultTile& tile);

}    // namespace BoardTexts
}    // namespace game
