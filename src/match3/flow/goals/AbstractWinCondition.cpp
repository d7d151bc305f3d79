#include "AbstractWinCondition.h"

#include "match3/board/tiles/DefaultTile.h"

namespace game {

std::vector<TileColorType> AbstractWinCondition::GetWinConditionColors() {
    std::vector<TileColorType> colors;
    for (auto* element : GetConditionTiles())
        if (auto* tile = dynamic_cast<DefaultTile*>(element)) colors.push_back(tile->color);
    return colors;
}

}    // namespace game
