#pragma once

#include "data/AssetReferences.h"
#include "data/BoardTypes.h"
#include "match3/flow/boosters/Flyer.h"

#include <functional>
#include <map>

namespace engine {
class SpriteRenderer;
}    // namespace engine

namespace game {

class Match3BoardPiece;

// Brings a special tile to its cell. It only shows that: whoever has sent it puts the tile there.
class InstantiatedTriggerSpawnTile : public Flyer {
public:
    void Carry(TileType type);
    void TravelTo(Match3BoardPiece& boardPiece, std::function<void()> OnComplete);
    float TimeTravel() const { return timeTravel; }

    float destroyTime = 2;    // after its arrival
    Ref<SpriteRenderer> cargo;
    std::map<TileType, SpriteReference> pictures;
};

}    // namespace game
