#pragma once

#include "data/Engine.h"

namespace engine {
class SceneObject;
}

namespace game {

class MatchesFinderByTiles;

// A match finder below that object, with the game's rules in their order: what each shape needs, and what it makes.
MatchesFinderByTiles& AddMatchesFinder(SceneObject& parent);

}    // namespace game
