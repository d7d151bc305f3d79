#include "BH_PortalBoardPieceBehabiour.h"

#include "match3/board/Match3BoardPiece.h"

namespace game {

void BH_PortalBoardPieceBehabiour::OnStart() {
    auto& entrance = Host().Need<Match3BoardPiece>();
    auto& exit = *entrance.portalToBoardPiece;
    entrance.IsFloor = false;
    entrance.Link(LinkType::Bottom, &exit);
    exit.exitFromPortal = true;
    exit.portalFromBoardPiece = &entrance;
    exit.Link(LinkType::Top, &entrance);
}

}    // namespace game
