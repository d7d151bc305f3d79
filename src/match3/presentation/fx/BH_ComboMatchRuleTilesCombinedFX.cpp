#include "BH_ComboMatchRuleTilesCombinedFX.h"

#include "match3/board/Match3BoardPiece.h"
#include "match3/board/tiles/DestructibleComboTile.h"
#include "match3/flow/logic/Match3BoardGameLogic.h"
#include "match3/presentation/board/BH_BoardAnimations.h"

namespace game {

void BH_ComboMatchRuleTilesCombinedFX::OnCreate() {
    Keep(Match3BoardGameLogic::OnStartGame.Subscribe([this] {
        if (auto* animations = BH_BoardAnimations::OfLevel())
            switches = animations->onSwitchAnimationStartedWithParams.Subscribe(
                this, &BH_ComboMatchRuleTilesCombinedFX::HandleOnSwitchAnimationStarted);
    }));
}

void BH_ComboMatchRuleTilesCombinedFX::HandleOnSwitchAnimationStarted(DefaultTile* origin, DefaultTile* target,
                                                                      bool isUserFired) {
    auto cellOfSpecial = [](DefaultTile* tile) {
        return dynamic_cast<DestructibleComboTile*>(tile) ? tile->BoardPiece() : nullptr;
    };
    auto *from = cellOfSpecial(origin), *to = cellOfSpecial(target);
    SceneObject* pattern = comboGenericFX;
    if (!isUserFired || !pattern || !from || !from->IsAdjacentTo(to)) return;
    auto [down, across] = to->boardPosition - from->boardPosition;
    auto& flash = Copy(*pattern, (across < 0 || down > 0 ? to : from)->Host().Position());
    flash.LocalRotation(Rotation::AboutZ(down == 0 ? 0 : 90));
    if (destroyAfterTime >= 0) flash.Destroy(destroyAfterTime);
}

}    // namespace game
