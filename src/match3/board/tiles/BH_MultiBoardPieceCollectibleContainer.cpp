#include "BH_MultiBoardPieceCollectibleContainer.h"

#include "engine/motion/Animator.h"
#include "match3/presentation/views/BH_ChainLayeredTileView.h"

namespace game {

void BH_MultiBoardPieceCollectibleContainer::InitComponent(bool forceInit) {
    BH_MultiBoardPieceLayeredTile::InitComponent(forceInit);
    viewHits.Disconnect();
}

void BH_MultiBoardPieceCollectibleContainer::SetupMasterTile(const BH_MultiBoardPiecesScheme& scheme) {
    if (scheme.initHealth > 0) health = scheme.initHealth;
    BH_MultiBoardPieceLayeredTile::SetupMasterTile(scheme);
}

void BH_MultiBoardPieceCollectibleContainer::RestoreTileState() {
    if (!isTileMaster) return;
    auto* released = ReleaseTile();
    if (released && currentLayerPosition != Vector3()) released->Host().Position(currentLayerPosition);
}

void BH_MultiBoardPieceCollectibleContainer::EndDestroy() {
    RestoreTileState();
    BH_MultiBoardPieceLayeredTile::EndDestroy();
}

void BH_MultiBoardPieceCollectibleContainer::PlayHitFX() {
    BH_MultiBoardPieceLayeredTile::PlayHitFX();
    auto* layers = dynamic_cast<BH_ChainLayeredTileView*>(view.Get());
    if (auto* outermost = layers ? layers->Outermost() : nullptr) currentLayerPosition = outermost->Position();
    if (view && view->animator) view->animator->SetTrigger("hit");
}

}    // namespace game
