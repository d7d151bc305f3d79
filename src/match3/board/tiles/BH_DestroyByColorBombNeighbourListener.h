#pragma once

#include "data/Engine.h"
#include "engine/scene/Component.h"

namespace game {

class DefaultTile;
class Match3BoardPiece;

// Breaks the tile beside which it stands when a colour bomb clears a plain one next to it.
class BH_DestroyByColorBombNeighbourListener : public Component {
public:
    BH_DestroyByColorBombNeighbourListener() = default;
    BH_DestroyByColorBombNeighbourListener(const BH_DestroyByColorBombNeighbourListener&);

    void OnCreate() override;

private:
    void HandleOnBoardPieceChanged(DefaultTile& tile);
    void HandleOnTileDestroyed(DefaultTile& destroyed);

    Ref<DefaultTile> Tile;
    Connection cellChanges;
    Connections neighbours;
};

}    // namespace game
