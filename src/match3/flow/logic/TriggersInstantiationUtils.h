#pragma once

#include "data/BoardTypes.h"
#include "data/Engine.h"

#include <vector>

namespace game {

class DefaultTile;
class Match3BoardPiece;

// Puts special tiles in place of ordinary ones: prizes, boosters and what comes with a continue.
namespace TriggersInstantiationUtils {

std::vector<Match3BoardPiece*> CalculateCandidateBoardPieces();

// Taken out of the list. Null when that is empty.
Match3BoardPiece* GetRandomBoardPiece(std::vector<Match3BoardPiece*>& pieces);

// The old tile goes without counting as destroyed, and the new one pops up. Null when the board has none of that kind.
DefaultTile* Replace(Match3BoardPiece& piece, TileType type);

}    // namespace TriggersInstantiationUtils
}    // namespace game
