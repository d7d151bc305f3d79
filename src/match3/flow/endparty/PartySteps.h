#pragma once

#include "data/Engine.h"
#include "engine/scene/Component.h"
#include "match3/board/TileList.h"

#include <functional>

namespace game {

class Match3BoardPiece;

// What the parties at the end of a level have in common. Each step is new work for the board, so that its spawners
// don't give up however long the party is.
namespace PartySteps {

TileList GetRemainingCombos();    // the specials in play, row by row

// Skips specials that have gone, or are going off, before their turn.
Routine SetOffOneByOne(Component* source, TileList specials, float pause);

// Plays one pass after the other until no special is left, or gives up: a spawner may bring them without end.
Routine RepeatWhileCombosRemain(std::function<Routine()> pass);

// After that time, matches on the board that is in play now make no more specials.
Routine DisableCombosAfter(float seconds);

bool CanTakeSpecial(const Match3BoardPiece* piece);

}    // namespace PartySteps

}    // namespace game
