#pragma once

#include "engine/scene/SceneObject.h"
#include "match3/engine/spawn/AdaptiveDifficultyParams.h"
#include "match3/engine/spawn/TileSpawnRule.h"

#include <optional>

namespace game {

class AdaptiveDifficulty;
class AdaptiveDifficultyBoardData;
class Match3BoardPiece;

// Refills its cell when that has been emptied: by the adaptive difficulty, or else by its rules in turn. New tiles
// appear above the cell and fall into it. The cell disables its spawner while it is locked.
class TileSpawnerBehaviour : public Component {
public:
    static inline Event<TileSpawnerBehaviour&> OnTryingSpawnTile;    // the cell has been emptied
    static inline Event<DefaultTile&> OnSpawnTile;                   // before the tile is in its cell

    void InitComponent(AdaptiveDifficultyBoardData* boardStatistics);

    void SpawnTile();                                          // one by the rules in turn
    void SetSpawnRule(std::shared_ptr<TileSpawnRule> rule);    // goes before all others, for whichever spawner is next

    Match3BoardPiece* BoardPiece() const;

    std::optional<RuleEntry> nextTile;    // if set, comes once in place of a tile that the rules choose
    TileSpawnRules tileSpawnRules;
    int currentSpawnRuleIdx = 0;    // of the next refill
    bool AdaptiveDifficultyEnabled = false;
    game::AdaptiveDifficultyParams AdaptiveDifficultyParams;
    std::optional<std::vector<TileColorType>>
        AllowedColors;                                  // for the adaptive difficulty; nothing: those of the level
    std::vector<TileType> possibleSpecialTilesTypes;    // what it makes besides plain tiles
    // Whether the odds and limits of the tile table also hold for tiles whose kind and colour a rule fixes.
    bool checkBoardProbability = true;
    bool scaleMask = false;
    Vector3 maskOffset{0, 1, -1.5f};    // in tiles
    bool initialized = false;

    void OnEnable() override;
    void OnDisable() override { refills.Disconnect(); }

private:
    void ForceBlastiness();
    void ConfigureMask();
    void HandleOnTileChanged(Match3BoardPiece& piece, DefaultTile* tile);
    void SpawnIfEmpty();
    bool SpawnImmediateRule();
    bool SpawnNewTileInQueue(const std::shared_ptr<TileSpawnRule>& rule);
    void LetIn(DefaultTile& tile);
    void CountExecution(const std::shared_ptr<TileSpawnRule>& rule);
    std::vector<TileColorType> ColorsToSpawn() const;

    std::shared_ptr<AdaptiveDifficulty> adaptiveDifficulty;
    Connection refills;
    Connection retries;
};

}    // namespace game
