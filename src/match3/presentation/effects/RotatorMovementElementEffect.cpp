#include "RotatorMovementElementEffect.h"

#include "engine/motion/Moves.h"
#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/play/TileMovementService.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/engine/matches/StabilityChecker.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"

namespace game {

void RotatorMovementElementEffect::Execute(Match3BoardElement* elementPosition, Callback onFinish) {
    if (onFinish) OnFinishEffect = std::move(onFinish);
    BoardElement = elementPosition;
    if (auto* origin = dynamic_cast<Match3BoardPiece*>(elementPosition); origin && origin->Board) FindCells(*origin);
    RaiseOnEffectStart();
    PlayViewEffect();
    StartRoutine(Turn());
}

// In the order of the turn.
void RotatorMovementElementEffect::FindCells(const Match3BoardPiece& origin) {
    for (auto way : linkOffsets) {
        auto at = origin.boardPosition + way;
        auto* piece = origin.Board->IsValidCoord(at.Row, at.Col) ? (*origin.Board)[at] : nullptr;
        auto* tile = piece && !piece->IsLocked() ? piece->Tile() : nullptr;
        if (tile && !tile->sourceDestroy && tile->DefaultTile::CanMoveAt(piece)) AffectedElements.emplace_back(piece);
    }
    if (!ClockWise) std::ranges::reverse(AffectedElements);
}

// The last tile passes through all cells down to the first, and each on its way moves up by one.
void RotatorMovementElementEffect::TurnTiles() {
    for (std::size_t i = AffectedElements.size(); i-- > 1;) {
        auto& to = static_cast<Match3BoardPiece&>(*AffectedElements[i]);
        to.Board->SwitchTiles(static_cast<Match3BoardPiece&>(*AffectedElements[i - 1]), to, false);
    }
}

Routine RotatorMovementElementEffect::Turn() {
    StabilityLock lock(*this);
    TurnTiles();
    TileList tiles;
    for (auto& element : AffectedElements) {
        auto* tile = static_cast<Match3BoardPiece&>(*element).Tile();
        if (!tile) continue;
        tiles.emplace_back(tile);
        tile->isTileSwitching = true;
        MoveLocal(tile->Host(), element->Host().LocalPosition(), secondsOfTurn).Ease(Ease::InOutSine);
    }
    co_await Seconds{secondsOfTurn};
    for (auto& tile : tiles)
        if (tile) tile->isTileSwitching = false;
    Match3BoardGameLogic::Instance()->TileMovementService->DestroyLastFoundMatches(true, false);
    RaiseOnEffectEnd();
}

}    // namespace game
