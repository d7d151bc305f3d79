#pragma once

#include "data/BoardTypes.h"
#include "match3/board/TileColorType.h"

#include <optional>
#include <vector>

namespace game {

class BoardData;
class DefaultTile;

// Which tile the cheat panel places: one of the board's templates, or a type with a colour.
class TilePicker {
public:
    static constexpr int INDEX_TILES_PREFABS = 0, INDEX_TILES_TYPE = 1;
    struct Kind {
        TileType type;
        TileColorType color;
    };

    // Offers all templates of the board's tile set, and selects none. The board makes only those that its level lists.
    void Load(const BoardData& board);
    void SelectType(TileType type);
    std::optional<Kind> Pick() const;

    std::vector<const DefaultTile*> tiles;
    std::vector<TileType> tileTypes;
    std::vector<TileColorType> currentTileColors;            // None and the type's colours; empty if it has none
    std::vector<TileColorType> currentPossibleTileColors;    // the type's colours, without None

    int tileOptionsIndex = INDEX_TILES_PREFABS;
    const DefaultTile* selectedTile = nullptr;
    TileType selectedType = TileType::Count;              // none
    TileColorType selectedColor = TileColorType::None;    // any of the possible ones
};

}    // namespace game
