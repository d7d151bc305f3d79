#include "BalloonMovementElementEffect.h"

#include "engine/motion/Moves.h"
#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/play/TileMovementService.h"
#include "match3/board/tiles/DefaultTile.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"

namespace game {

static constexpr float swapSpeedCoefficient = 3;

void BalloonMovementElementEffect::Execute(Match3BoardElement* elementPosition, Callback onFinish) {
    if (onFinish) OnFinishEffect = std::move(onFinish);
    BoardElement = elementPosition;
    auto* origin = dynamic_cast<Match3BoardPiece*>(elementPosition);
    if (origin && origin->Board)
        for (int row = origin->boardPosition.Row - 1; row >= 0; --row) {
            auto* piece = (*origin->Board)[row, origin->boardPosition.Col];
            if (piece && piece->Tile() && piece->Tile()->CanBeMovedByUser() && !piece->owner)
                AffectedElements.emplace_back(piece);
        }
    RaiseOnEffectStart();
    PlayViewEffect();
    if (AffectedElements.empty()) return RaiseOnEffectEnd();

    auto& above = static_cast<Match3BoardPiece&>(*AffectedElements.front());
    auto& top = static_cast<Match3BoardPiece&>(*AffectedElements.back());
    Match3BoardGameLogic::Instance()->TileMovementService->DoBalloonForceMoveTile(above, top, swapSpeedCoefficient);
    if (auto* balloon = origin->Tile())
        engine::Move(balloon->Host(), Axis::Y, top.Host().Position().y, secondsOfRise).Ease(Ease::OutCubic);
    CallLater(secondsOfRise, [this] { RaiseOnEffectEnd(); });
}

}    // namespace game
