#include "BH_PortalBoardPieceBehabiour.h"

#include "app/services/ServiceLocator.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/setup/Match3DataLoaderService.h"
#include "match3/presentation/board/BH_PortalBoard.h"

namespace game {

void BH_PortalBoardPieceBehabiour::OnStart() {
    auto& entrance = Host().Need<Match3BoardPiece>();
    auto& exit = *entrance.portalToBoardPiece;
    entrance.IsFloor = false;
    entrance.Link(LinkType::Bottom, &exit);
    exit.exitFromPortal = true;
    exit.portalFromBoardPiece = &entrance;
    exit.Link(LinkType::Top, &entrance);

    auto* loader = FindService<Match3DataLoaderService>();
    if (!loader) return;
    Mark(entrance, loader->gPortalEnterIndicator, -1, entrance.OnTileEnterPortal);
    Mark(exit, loader->gPortalExitIndicator, 1, exit.OnTileExitPortal);
}

void BH_PortalBoardPieceBehabiour::Mark(Match3BoardPiece& piece, const SceneObject* prefab, float above,
                                        Event<DefaultTile&>& passes) {
    if (!prefab) return;
    auto& mark = Copy(*prefab, &piece.Host());
    mark.LocalPosition({0, above, 0});
    Keep(passes.Subscribe([portal = Ref(mark.Find<BH_PortalBoard>())](DefaultTile&) {
        if (portal) portal->LaunchParticlesFX();
    }));
}

}    // namespace game
