/*
 * Keeps the choice of a tile, either by prefab or by type and colour, from the moment Load fills
 * the lists until Pick turns the choice into a kind.
 */
#include "TilePicker.h"

#include "match3/board/BoardData.h"
#include "match3/board/queries/MosraUtils.h"
#include "match3/board/setup/TemplateSets.h"
#include "match3/board/tiles/DefaultTile.h"

namespace game {

template<class T> static void AddOnce(std::vector<T>& list, T value) {
    if (std::ranges::count(list, value) == 0) list.push_back(value);
}

// Everything but the chosen tab is reset first, so no choice points to a tile of the former board,
// even when the new one has no tile set.
void TilePicker::Load(const BoardData& board) {
    *this = {.tileOptionsIndex = tileOptionsIndex};
    auto templates = board.tileSet ? board.tileSet->GetAllPrefabs<DefaultTile>() : std::nullopt;
    if (!templates) return LogError("[GameCheatsController] Empty tile set");
    for (auto* tile : *templates) {
        tiles.push_back(tile);
        AddOnce(tileTypes, tile->TileType);
    }
}

void TilePicker::SelectType(TileType type) {
    selectedType = type;
    // The former colour may not exist for the new type.
    selectedColor = TileColorType::None;
    currentPossibleTileColors.clear();
    for (auto* tile : tiles)
        if (tile->TileType == type && tile->color != TileColorType::None)
            AddOnce(currentPossibleTileColors, tile->color);
    currentTileColors = currentPossibleTileColors;
    // None joins only the list on show, so Pick's random draw from the other list can't give it.
    if (!currentTileColors.empty()) currentTileColors.insert(currentTileColors.begin(), TileColorType::None);
}

std::optional<TilePicker::Kind> TilePicker::Pick() const {
    // Without a chosen prefab, this tab falls back to the choice by type.
    if (tileOptionsIndex == INDEX_TILES_PREFABS && selectedTile)
        return Kind{selectedTile->TileType, selectedTile->color};
    if (selectedType == TileType::Count) return std::nullopt;
    bool isRandom = selectedColor == TileColorType::None && !currentPossibleTileColors.empty();
    return Kind{selectedType, isRandom ? MosraUtils::GetRandomElement(currentPossibleTileColors) : selectedColor};
}

}    // namespace game
