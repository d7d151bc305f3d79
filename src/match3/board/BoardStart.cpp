#include "BoardStart.h"

#include "match3/board/BH_PortalBoardPieceBehabiour.h"
#include "match3/board/BoardData.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"

namespace game {

void BoardStart::Await(const Component& component, std::function<void()> call) {
    auto begin = [this, &component, call = std::move(call)] {
        if (component.Host().FindAbove<BoardData>() != Match3BoardGameLogic::CurrentBoard()) return;
        connections.Disconnect();
        call();
    };
    connections = Connections();
    connections += Match3BoardGameLogic::OnStartGame.Subscribe(begin);
    connections += Match3BoardGameLogic::OnStartBoard.Subscribe([begin](BoardData&) { begin(); });
}

void BoardStart::Await(Match3BoardPiece& piece) {
    Await(piece, [&piece] {
        if (piece.portalToBoardPiece) piece.Host().Add<BH_PortalBoardPieceBehabiour>();
        piece.ConfigureSpawn();
    });
}

}    // namespace game
