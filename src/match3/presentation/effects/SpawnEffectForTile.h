#pragma once

#include "data/AssetReferences.h"
#include "data/BoardTypes.h"
#include "data/Engine.h"
#include "engine/base/Math.h"
#include "match3/board/TileList.h"

#include <optional>
#include <string>
#include <vector>

namespace game {

class AbstractDestroyElementEffect;
class Match3BoardElement;

// What a combination may bring about when a special of sourceTileType takes part in it.
struct SpawnEffectForTile {
    TileType sourceTileType = TileType::NORMAL;
    std::vector<Template> effectsRandomToSpawn;

    SceneObject* Draw() const;                           // one of the templates, or null
    AbstractDestroyElementEffect* MakeEffect() const;    // a copy of one, which is inactive until it is set off

    static Members Fields(auto list) {
        return Named<&SpawnEffectForTile::sourceTileType, &SpawnEffectForTile::effectsRandomToSpawn>(list);
    }
};

// The entry for the first tile whose kind has one, or none.
std::optional<SpawnEffectForTile> FindCandidate(const std::vector<SpawnEffectForTile>& entries, const TileList& tiles);

struct SoundBySourceType {
    TileType sourceTileType = TileType::NORMAL;
    std::string soundEvent;

    static Members Fields(auto list) {
        return Named<&SoundBySourceType::sourceTileType, &SoundBySourceType::soundEvent>(list);
    }
};

void PostSoundsFor(const std::vector<SoundBySourceType>& sounds, const std::optional<SpawnEffectForTile>& candidate);

// A copy of the template's effect. Null without a template, or when it holds no such effect.
AbstractDestroyElementEffect* CopyEffect(const SceneObject* prefab, Vector3 position = {});

// Starts the effect, which then runs on its own.
void SetOff(AbstractDestroyElementEffect& effect, Vector3 position, Match3BoardElement* origin);

}    // namespace game
