#pragma once

#include "data/Engine.h"

namespace engine {
class SceneObject;
}

namespace game {

class MatchesFinderByTiles;

// The finder below that object, with the rules of the game in their order: what each shape needs, and what it makes.
MatchesFinderByTiles& AddMatchesFinder(SceneObject& parent);

}    // namespace game
