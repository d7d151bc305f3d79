#pragma once

#include "data/BoardTypes.h"
#include "data/Engine.h"
#include "engine/motion/Ease.h"
#include "engine/scene/SceneObject.h"

#include <vector>

namespace game {

class DefaultTile;
class Match3BoardPiece;

// How a tile appears that was put on the board: it grows from nothing, a little too far, and settles.
struct SpawnTween {
    float delay = 0;
    float upTime = 0.25f;
    Vector3 upVector{1.2f, 1.1f, 1.1f};
    float downTime = 0.125f;
    Vector3 downVector{1, 1, 1};
    Ease easeType = Ease::InOutSine;
};

// Puts special tiles in place of ordinary ones: prizes, boosters, what comes with a continue, and the final party's.
namespace TriggersInstantiationUtils {

using Candidates = std::vector<Ref<Match3BoardPiece>>;

bool IsCandidate(const Match3BoardPiece* piece);    // it holds a plain tile that one hit would clear
Candidates CalculateCandidateBoardPieces();

// Takes a random candidate out of the list. Null when none is left.
Match3BoardPiece* GetRandomBoardPiece(Candidates& pieces);

void LaunchSpawnTween(SceneObject& tile, const SpawnTween& popIn = {});

// The old tile goes without counting as destroyed, and the new one pops up. Null when the board has none of that kind.
DefaultTile* Replace(Match3BoardPiece& piece, TileType type, const SpawnTween& popIn = {});

}    // namespace TriggersInstantiationUtils
}    // namespace game
