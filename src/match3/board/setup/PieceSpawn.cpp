#include "PieceSpawn.h"

#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/engine/spawn/ProbabilisticBoardController.h"
#include "match3/engine/spawn/TileSpawnerBehaviour.h"
#include "match3/flow/goals/AbstractWinCondition.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"
#include "match3/presentation/board/BH_BoardAnimations.h"

namespace game {

template<class T> static void AddOnce(SceneObject& object) {
    if (!object.Find<T>()) object.Add<T>();
}

static bool GoalWantsDroppers() {
    auto* goal =
        Match3BoardGameLogic::IsInstanceValid() ? Match3BoardGameLogic::Instance()->CurrentWinCondition() : nullptr;
    return goal && goal->ContainsTileOf(TileType::DROPPER, TileColorType::None);
}

void PieceSpawn::ConfigureSpawn(bool& dropperActive, BoardPieceType boardPieceType, bool isFloor,
                                const Match3BoardPiece* bottom, bool isSpawner) {
    isTileSpawner = isSpawner;
    if (!GoalWantsDroppers()) return;
    if (ContainsSpecialSpawnType(TileType::DROPPER)) AddOnce<BH_SpawnDropperIndicator>(Host());

    auto* piece = Host().Find<Match3BoardPiece>();
    bool isPortal = piece && piece->portalToBoardPiece;
    bool isLowest = isFloor || !bottom || bottom->boardPieceType == BoardPieceType::EMPTY;
    bool isHole = boardPieceType == BoardPieceType::EMPTY || (piece && piece->IsEmpty());
    dropperActive = !isHole && !isPortal && isLowest;
    if (dropperActive) AddOnce<BH_DropperBehaviour>(Host());
}

bool PieceSpawn::ContainsSpecialSpawnType(TileType tileType, bool checkProbability) const {
    auto* spawner = isTileSpawner ? Host().Find<TileSpawnerBehaviour>() : nullptr;
    if (!spawner || std::ranges::count(spawner->possibleSpecialTilesTypes, tileType) == 0) return false;
    return !checkProbability || spawner->BoardPiece()->Board->ProbabilisticBoardController()->CanSpawnType(tileType);
}

static SceneObject* AddArrow(SceneObject& cell, Vector3 localPosition) {
    auto* animations = BH_BoardAnimations::OfLevel();
    SceneObject* arrow = animations ? animations->arrowsFloor : Template();
    if (!arrow) return nullptr;
    auto& made = Copy(*arrow, &cell);
    made.LocalPosition(localPosition);
    return &made;
}

void BH_DropperBehaviour::OnCreate() { dropTileIndicator = AddArrow(Host(), {0, -0.5f, -2}); }

void BH_SpawnDropperIndicator::OnCreate() { dropTileIndicator = AddArrow(Host(), dropTileIndicatorLocalPosition); }

}    // namespace game
