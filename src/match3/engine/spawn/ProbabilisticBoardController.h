#pragma once

#include "data/BoardTypes.h"
#include "data/Engine.h"
#include "engine/scene/Component.h"
#include "match3/board/TileColorType.h"

#include <functional>
#include <map>
#include <vector>

namespace game {

class BoardDataProvider;
class DefaultTile;
struct LevelTilesData;

// Draws rows of the level's tile table by weights that fall as a tile becomes common on the board, and within the limits
// of each row.
//
// A draw gives the row's index. With a list of colours that mustn't come it may miss, and gives -1. Without one (null,
// which is not an empty list) it then takes another row that fits, and gives -1 only when the board is full of them all.
class ProbabilisticBoardController : public Component {
public:
    using Colors = std::vector<TileColorType>;

    void InitComponent(bool forceInit);

    int GetRandomTilePrefab(const Colors* exclusiveColors = nullptr);
    int GetRandomTileColorForType(TileType type, const Colors* exclusiveColors = nullptr);
    int GetRandomTileTypeForColor(TileColorType color, const Colors* exclusiveColors = nullptr);
    int GetTile(TileType type, TileColorType color, const Colors* exclusiveColors, bool withProbability);

    float GetTileProbability(TileType type, TileColorType color);    // its weight now; 0 when it can't come
    TileColorType GetPredominantColorInBoard();                      // of those that no goal wants
    Colors GetListOfColorsWithProbBiggerThan0() const;               // of plain tiles
    bool CanSpawnType(TileType type) const;

    // How many tiles of each row lie on the board.
    const std::vector<int>& TileColorCount();
    int NumTilesInBoardOfColor(const DefaultTile& tile);
    int TileTotalCount();

    // Weights by row that are set by hand. From then on no weight follows the board, until that is disabled.
    void SetCustomColorProbability(const std::map<int, float>& weights);
    void EqualColorProbability() { std::ranges::fill(customWeights, 1); }    // only while they are set by hand
    void DisableCustomColorProbability() { customWeights.clear(); }

private:
    using Fits = std::function<bool(const LevelTilesData&)>;

    int Draw(const Fits& fits, const Colors* exclusiveColors, TileType likelyType = TileType::Count);
    int DrawEvenly(const Fits& fits, bool withinLimits) const;
    float Weight(int row) const;
    bool HasRoomFor(int row) const;

    Ref<BoardDataProvider> provider;
    std::vector<int> onBoard;            // by row, as counted last
    std::vector<int> placed;             // by row, since the beginning
    std::vector<float> customWeights;    // by row, or none
    int tilesOnBoard = 0;
    Connection attached;
};

}    // namespace game
