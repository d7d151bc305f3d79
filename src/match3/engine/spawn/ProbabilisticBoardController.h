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

    int GetRandomTilePrefab(const Colors* exclusiveColors = nullptr) const;
    int GetRandomTileColorForType(TileType type, const Colors* exclusiveColors = nullptr) const;
    int GetRandomTileTypeForColor(TileColorType color, const Colors* exclusiveColors = nullptr) const;
    int GetTile(TileType type, TileColorType color, const Colors* exclusiveColors, bool withProbability) const;

    float GetTileProbability(TileType type, TileColorType color) const;    // its weight now; 0 when it can't come
    TileColorType GetPredominantColorInBoard() const;                      // of those that no goal wants
    Colors GetListOfColorsWithProbBiggerThan0() const;                     // of plain tiles
    bool CanSpawnType(TileType type) const;

    // Fixes the weights of these tile table rows. Until DisableCustomColorProbability no weight changes with the board.
    void SetCustomColorProbability(const std::map<int, float>& weights);
    void EqualColorProbability() { std::ranges::fill(customWeights, 1); }    // no effect unless weights are set by hand
    void DisableCustomColorProbability() { customWeights.clear(); }

private:
    using Fits = std::function<bool(const LevelTilesData&)>;

    // A row of the tile table, with what follows from the tiles on the board at the moment.
    struct Row {
        int index;
        const LevelTilesData* data;
        int onBoard = 0;    // tiles of this row that lie on the board
        float weight = 0;
        bool hasRoom = false;
    };
    std::vector<Row> Rows() const;

    int Draw(const Fits& fits, const Colors* exclusiveColors, TileType likelyType = TileType::Count) const;
    int DrawEvenly(const Fits& fits, bool withinLimits) const;

    Ref<BoardDataProvider> provider;
    std::vector<int> placed;             // tiles that have come so far, by row of the tile table
    std::vector<float> customWeights;    // by row of the tile table; empty unless set by hand
    Connection attached;
};

}    // namespace game
