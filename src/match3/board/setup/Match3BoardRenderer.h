#pragma once

#include "data/BoardTypes.h"
#include "engine/scene/Component.h"
#include "match3/board/BoardCoord.h"
#include "match3/board/TileColorType.h"

#include <map>
#include <memory>

namespace game {

class AbstractWinCondition;
class AdaptiveDifficultyBoardData;
class BoardData;
class BorderManager;
class DefaultTile;
class Match3BoardPiece;
struct BoardConfiguration;
struct PropertiesData;

// Turns the cell objects below a board into a playable board, and is the only way by which tiles enter it afterwards.
// The cells and tiles of the board stand below this component's object.
class Match3BoardRenderer : public Component {
public:
    static inline Event<Match3BoardRenderer&> OnBoardStartedSetup;    // before the cells are read
    static inline Event<Match3BoardRenderer&> OnBoardFinishedSetup;

    void InitComponent();

    // A new tile that is in no cell yet, or null when the level has none of that kind and colour. During the set-up the
    // tile is initialised later. With a health below 0 it keeps its template's.
    DefaultTile* SpawnSpecificTile(TileType tileType, TileColorType templateDefaultColor,
                                   const PropertiesData* properties = nullptr, bool isBoardSetup = false,
                                   int health = -1);

    // Makes a new tile in a cell, in place of the tile there. With offBoardTile it isn't initialised again in its cell.
    DefaultTile* SpawnSpecificTileAt(BoardCoord spawnPos, TileType tileType, TileColorType templateDefaultColor,
                                     const PropertiesData* properties = nullptr, bool offBoardTile = false,
                                     bool isBoardSetup = false);

    void AttachTileToBoardAt(Match3BoardPiece& targetBoardPiece, DefaultTile* tile, bool offBoardTile = false,
                             bool isBoardSetup = false, bool resetTilePosition = true);

    void IncrementTileCounter(TileType type) { ++numSpawnedTiles[type]; }
    void SetupBoardTiles() { numSpawnedTiles.clear(); }    // the counts begin anew

    float horizontalTileDistance = 1.008f;
    float horizontalTileOffset = 0;
    float verticalTileDistance = 1.008f;
    float verticalTileOffset = 0;
    bool is3DMode = false;                  // else lower rows lie farther back
    bool useDefaultConfiguration = true;    // takes the five above from boardConfiguration, or else the game's default
    BoardConfiguration* boardConfiguration = nullptr;
    Ref<game::BorderManager> BorderManager;
    std::map<TileType, int> numSpawnedTiles;    // those that the set-up left on the board, and all made since

private:
    void LoadDefaultConfiguration();
    void LoadBoardSetupFromHierarchy();
    void SetWinConditionsTileGroups();
    void PlacePiece(Match3BoardPiece& piece);
    void SpawnBlockers(Match3BoardPiece& piece);
    void SpawnInitialTile(Match3BoardPiece& piece);
    void DetermineBoardLinks();
    void ConfigureSpawners();
    void InitBoardTiles();
    BoardData& Board() const;

    std::shared_ptr<AdaptiveDifficultyBoardData> adaptiveDiffBoardData;    // for the spawners
};

}    // namespace game
