#include "BoardTexts.h"

#include "engine/base/Strings.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/engine/spawn/TileSpawnerBehaviour.h"

namespace game::BoardTexts {

static std::string ObjectName(const Component* component) { return component ? component->Host().name : "None"; }

// The kind of tile that the spawner makes next, or "R" where chance decides.
static std::string_view NextTileOf(const TileSpawnerBehaviour& spawner) {
    if (spawner.nextTile) return NameOf(spawner.nextTile->spawnType);
    auto& rules = spawner.tileSpawnRules;
    if (rules.empty() || spawner.AdaptiveDifficultyEnabled) return "R";
    auto& entries = rules[static_cast<std::size_t>(spawner.currentSpawnRuleIdx) % rules.size()]->ruleEntries;
    return entries.size() == 1 && !entries.front().randomType ? NameOf(entries.front().spawnType) : "R";
}

std::string CellStatus(const Match3BoardPiece& piece, bool withSpawner, bool withHealth) {
    auto text = Format("[{0},{1}]", piece.boardPosition.Row, piece.boardPosition.Col);
    if (piece.IsEmpty()) return text;
    if (auto* spawner = piece.Host().Find<TileSpawnerBehaviour>(); spawner && withSpawner && piece.IsTileSpawner())
        text += Format("\n{0}", NextTileOf(*spawner));
    if (withHealth) text += Format("\nH={0}", piece.health);
    if (piece.isBeingDestroyed) text += "\nD";
    if (piece.sourceDestroy) text += "\nSD";
    return text;
}

static std::string Lines(std::string heading, std::initializer_list<std::pair<const char*, FormatArgument>> values) {
    for (auto& [name, value] : values) heading += FormatText("\n{0} = {1}", {name, value});
    return heading;
}

std::string Info(const Match3BoardPiece& piece) {
    return Lines("Board Piece Info: ", {{"Name", ObjectName(&piece)},
                                        {"Health", piece.health},
                                        {"Type", NameOf(piece.boardPieceType)},
                                        {"IsLocked", piece.IsLocked()},
                                        {"IsDestroying", piece.isBeingDestroyed},
                                        {"Tile", ObjectName(piece.Tile())},
                                        {"Owner", ObjectName(piece.owner.Get())}});
}

std::string Info(const DefaultTile& tile) {
    return Lines("Tile Info: ", {{"Name", ObjectName(&tile)},
                                 {"Health", tile.health},
                                 {"Type", NameOf(tile.TileType)},
                                 {"Color", NameOf(tile.color)},
                                 {"BoardPiece", ObjectName(tile.BoardPiece())},
                                 {"IsLocked", tile.IsLocked()},
                                 {"IsDestroying", tile.isBeingDestroyed},
                                 {"IsTileSwitching", tile.isTileSwitching},
                                 {"IsTileCombining", tile.isTileCombining},
                                 {"IsJustSpawned", tile.IsJustSpawned},
                                 {"IsMoving", tile.IsMoving()},
                                 {"Owner", ObjectName(tile.owner.Get())}});
}

}    // namespace game::BoardTexts
