#include "TileSpawnRule.h"

#include "engine/base/Process.h"
#include "engine/base/Random.h"
#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/setup/BoardDataProvider.h"
#include "match3/board/setup/Match3BoardRenderer.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/engine/spawn/ProbabilisticBoardController.h"
#include "match3/engine/spawn/TileSpawnerBehaviour.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"

namespace game {

using Colors = std::vector<TileColorType>;

// The colours that other groups have taken. Nothing when there are no such groups, as a draw without a list differs
// from one with an empty list.
static std::optional<Colors> ColorsTakenFrom(const RuleEntry& entry, const BoardDataProvider& provider) {
    std::optional<Colors> taken;
    if (entry.initialGroup != -1 && !provider.tileGroups.empty()) {
        taken.emplace();
        for (auto& [group, color] : provider.tileGroups)
            if (color != entry.spawnColor) taken->push_back(color);
    }
    auto excluded = provider.GetColorsForGroups(entry.excluyentGroups);
    if (!excluded || excluded->empty()) return taken;
    if (!taken) return excluded;
    taken->insert(taken->end(), excluded->begin(), excluded->end());
    return taken;
}

DefaultTile* RuleEntry::GetRandomTile(BoardData& board, bool checkBoardProbability) const {
    auto& provider = *board.Provider;
    if (auto group = provider.tileGroups.find(initialGroup); initialGroup != -1 && group != provider.tileGroups.end())
        return provider.GetTilePrefabOfColor(group->second);

    auto taken = ColorsTakenFrom(*this, provider);
    auto* excluded = taken ? &*taken : nullptr;
    auto& table = *board.ProbabilisticBoardController();
    int row = -1;
    if (randomColor && randomType) row = table.GetRandomTilePrefab(excluded);
    else if (randomColor) row = table.GetRandomTileColorForType(spawnType, excluded);
    else if (randomType) row = table.GetRandomTileTypeForColor(spawnColor, excluded);
    else if (!excluded || std::ranges::count(*excluded, spawnColor) == 0)
        row = table.GetTile(spawnType, spawnColor, excluded, checkBoardProbability);
    return row < 0 ? nullptr : provider.GetTilePrefabForIndex(row);
}

bool RuleEntry::Equals(const RuleEntry& other) const {
    return spawnType == other.spawnType && (spawnColor == other.spawnColor || randomColor || other.randomColor);
}

std::vector<RuleEntry> TileSpawnRule::CompareRuleEntries(const std::vector<RuleEntry>& others) const {
    std::vector<RuleEntry> equal;
    for (auto& entry : ruleEntries)
        for (auto& other : others)
            if (entry.Equals(other)) equal.push_back(entry);
    return equal;
}

static DefaultTile* Make(const DefaultTile& prefab, const RuleEntry& entry, BoardData& board, bool isBoardSetup) {
    auto* tile = board.BoardRenderer()->SpawnSpecificTile(prefab.TileType, prefab.color, &entry.propertiesData,
                                                          isBoardSetup, entry.health);
    if (tile && entry.initialGroup != -1) board.Provider->tileGroups.try_emplace(entry.initialGroup, tile->color);
    return tile;
}

DefaultTile* TileSpawnRule::SpawnNewTile(bool isBoardSetup, const TileSpawnerBehaviour* spawner) const {
    auto* board = spawner ? spawner->BoardPiece()->Board.Get() : Match3BoardGameLogic::CurrentBoard();
    if (!board) return nullptr;
    std::vector<const RuleEntry*> entries;
    for (auto& entry : ruleEntries) entries.push_back(&entry);
    while (!entries.empty()) {
        auto entry = entries.begin() + The<Random>().Range(0, static_cast<int>(entries.size()));
        if (auto* prefab = (*entry)->GetRandomTile(*board, spawner && spawner->checkBoardProbability))
            return Make(*prefab, **entry, *board, isBoardSetup);
        entries.erase(entry);
    }
    return nullptr;
}

}    // namespace game
