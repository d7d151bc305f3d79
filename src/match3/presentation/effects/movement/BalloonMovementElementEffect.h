#pragma once

#include "match3/presentation/effects/movement/AbstractMovementEffect.h"

namespace game {

// The balloon rises to the top of its column, and the tile above it changes places with the uppermost one.
class BalloonMovementElementEffect : public AbstractMovementEffect {
public:
    void Execute(Match3BoardElement* elementPosition, Callback onFinish) override;

private:
    std::vector<Ref<Match3BoardElement>> GetAffectedElements() const;    // the one above it and the uppermost
    int GetTopPosition(int column) const;                                // or -1
    bool PieceExists(const Match3BoardPiece* match3BoardPiece) const;
    void DenyExecution(Match3BoardPiece& element);
    Routine DoMovementAnimation(Vector3 target);

    TileList denied;
};

}    // namespace game
