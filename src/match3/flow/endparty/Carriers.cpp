#include "Carriers.h"

#include "app/sound/ISoundEventListener.h"
#include "engine/motion/Moves.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/queries/TilewickTools.h"

namespace game {

void PartyCarrier::Aim(Vector3 from, Match3BoardPiece& piece) {
    fromPosition = from;
    toPosition = piece.Host().Position();
    boardPieceToPosition = &piece;
}

void FinalPartySpawnComboTraveller::Init(std::function<void()> onFinish) {
    Host().Position(fromPosition);
    TilewickTools::MoveTweenActionWithPath(Host(), toPosition, timeTravel, 0.5f, 0.5f, [this, onFinish] {
        OnBoardpieceReached.Raise(boardPieceToPosition.Get(), *this);
        if (onFinish) onFinish();
        Host().Destroy(0.6);
    }).Ease(Ease::InOutQuad);
}

void FinalPartySpawnComboTileBehaviour::Init() {
    Host().Position(fromPosition);
    PostSound("Win_MoveScore");
    AnimateFlight();
    engine::Move(Host(), toPosition, timeTravel).Ease(easeType).OnComplete([this] {
        OnBoardpieceReached.Raise(boardPieceToPosition.Get(), *this);
        OnTriggerCreated.Raise();
        Host().Destroy(2);
    });
}

}    // namespace game
