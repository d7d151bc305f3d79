#include "AbstractMovementEffect.h"

#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"

namespace game {

void AbstractMovementEffect::RaiseOnEffectEnd() {
    AffectedElements.clear();
    AbstractEffect::RaiseOnEffectEnd();
}

bool AbstractMovementEffect::IsValidRow(int rowValue) const {
    return Origin() && rowValue >= 0 && rowValue < Origin()->Board->numRows;
}

bool AbstractMovementEffect::IsValidColumn(int columnValue) const {
    return Origin() && columnValue >= 0 && columnValue < Origin()->Board->numColumns;
}

Match3BoardPiece* AbstractMovementEffect::PieceAt(BoardCoord at) const {
    return IsValidField(at) ? (*Origin()->Board)[at] : nullptr;
}

}    // namespace game
