#include "BH_PortalBoardPieceBehabiour.h"

#include "app/services/ServiceLocator.h"
#include "engine/drawing/Particles.h"
#include "match3/board/Match3BoardPiece.h"
#include "match3/board/setup/Match3DataLoaderService.h"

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
    Mark(entrance, loader->gPortalEnterIndicator, -0.5f, entrance.OnTileEnterPortal);
    Mark(exit, loader->gPortalExitIndicator, 0.5f, exit.OnTileExitPortal);
}

void BH_PortalBoardPieceBehabiour::Mark(Match3BoardPiece& piece, const SceneObject* prefab, float edge,
                                        Event<DefaultTile&>& passes) {
    if (!prefab) return;
    auto& mark = Copy(*prefab, &piece.Host());
    mark.LocalPosition({0, edge, 0});
    Keep(passes.Subscribe([sparks = Ref(mark.FindBelow<Particles>())](DefaultTile&) {
        if (sparks) sparks->Play();
    }));
}

}    // namespace game
