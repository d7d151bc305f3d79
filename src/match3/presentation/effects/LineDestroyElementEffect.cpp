#include "LineDestroyElementEffect.h"

#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/board/tiles/ITileBlocker.h"

namespace game {

static bool StopsLine(const Match3BoardPiece& piece) {
    auto* blocker = piece.Tile() ? piece.Tile()->Host().Find<ITileBlocker>() : nullptr;
    return blocker && blocker->BlockTriggers;
}

void LineDestroyElementEffect::CalculateAffectedElements() {
    auto* origin = Origin();
    if (!origin) return;
    Affect(origin);
    for (int side : {1, -1}) {
        BoardCoord step{destroyRow ? 0 : side, destroyRow ? side : 0};
        for (auto at = origin->boardPosition + step; origin->Board->IsValidCoord(at.Row, at.Col); at = at + step) {
            auto* piece = (*origin->Board)[at];
            if (!piece || StopsLine(*piece)) break;
            if (!piece->IsEmpty()) Affect(piece);
        }
    }
}

}    // namespace game
