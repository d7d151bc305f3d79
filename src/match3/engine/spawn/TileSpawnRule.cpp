#include "TileSpawnRule.h"

#include "engine/base/Random.h"
#include "match3/board/BoardData.h"
#include "match3/board/setup/BoardDataProvider.h"
#include "match3/board/setup/Match3BoardRenderer.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"

namespace game {

// The first template of the tile table that fits, or a random one among several.
static DefaultTile* FindTemplate(const BoardDataProvider& provider, const RuleEntry& entry) {
    std::vector<DefaultTile*> fitting;
    for (auto& row : provider.tilesData)
        if ((entry.randomType ? row.probability > 0 : row.tile->TileType == entry.spawnType) &&
            (entry.randomColor || row.tile->color == entry.spawnColor))
            fitting.push_back(row.tile);
    return fitting.empty() ? nullptr : fitting[The<Random>().Range(0, static_cast<int>(fitting.size()))];
}

DefaultTile* TileSpawnRule::SpawnNewTile(bool isBoardSetup, std::vector<RuleEntry>* entries, TileSpawnerBehaviour*) {
    auto* board = Match3BoardGameLogic::CurrentBoard();
    auto& from = entries ? *entries : ruleEntries;
    if (!board || from.empty()) return nullptr;
    auto& entry = from[The<Random>().Range(0, static_cast<int>(from.size()))];
    auto* found = FindTemplate(*board->Provider, entry);
    if (!found) return nullptr;
    return board->BoardRenderer()->SpawnSpecificTile(found->TileType, found->color, &entry.propertiesData, isBoardSetup,
                                                     entry.health);
}

}    // namespace game
