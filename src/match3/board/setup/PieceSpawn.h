#pragma once

#include "engine/scene/Component.h"
#include "match3/board/BoardPieceType.h"

namespace game {

class Match3BoardPiece;

// Decides whether droppers leave the board at its cell.
class PieceSpawn : public Component {
public:
    void ConfigureSpawn(bool& /*dropperActive*/, BoardPieceType, bool /*isFloor*/, Match3BoardPiece* /*bottom*/,
                        bool isSpawner) {
        isTileSpawner = isSpawner;
    }

    bool isTileSpawner = false;
};

}    // namespace game
