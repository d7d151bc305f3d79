#include "InstantiatedTriggerSpawnTile.h"

#include "app/sound/ISoundEventListener.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/motion/Moves.h"
#include "match3/board/Match3BoardPiece.h"

namespace game {

void InstantiatedTriggerSpawnTile::Carry(TileType type) {
    if (cargo && pictures.contains(type)) cargo->sprite = pictures[type];
}

void InstantiatedTriggerSpawnTile::TravelTo(Match3BoardPiece& boardPiece, std::function<void()> OnComplete) {
    AnimateFlight();
    PostSound("TileBoosterAppear");
    engine::Move(Host(), boardPiece.Host().Position(), timeTravel).Ease(easeType).OnComplete([this, OnComplete] {
        Host().Destroy(destroyTime);
        if (OnComplete) OnComplete();
    });
}

}    // namespace game
