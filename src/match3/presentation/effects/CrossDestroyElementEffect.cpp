#include "CrossDestroyElementEffect.h"

#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"

namespace game {

void CrossDestroyElementEffect::CalculateAffectedElements() {
    auto* origin = Origin();
    if (!origin) return;
    for (auto* piece : origin->Board->GetAllPieces(true)) {
        auto way = piece->boardPosition - origin->boardPosition;
        if (std::min(std::abs(way.Row), std::abs(way.Col)) < affectedRatio) Affect(piece);
    }
}

}    // namespace game
