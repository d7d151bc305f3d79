#include "AbstractWinConditionHUD.h"

#include "app/sound/ISoundEventListener.h"
#include "engine/base/Strings.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Label.h"
#include "match3/flow/goals/AbstractWinCondition.h"
#include "match3/presentation/fx/BH_TileWinConditionFX.h"

namespace game {

void AbstractWinConditionHUD::OnEnable() {
    arrivals = BH_TileWinConditionFX::OnTileFXReached.Subscribe(this, &AbstractWinConditionHUD::OnConditionUpdated);
    if (isCompleted && iconCheckAnimator) iconCheckAnimator->SetTrigger("Check");
}

void AbstractWinConditionHUD::Refresh(bool tween) {
    if (winCondition) SetQuantity(Missing(), tween);
}

bool AbstractWinConditionHUD::IsBehind() const { return winCondition && target != Missing(); }

// Not every tile that this goal counts flies here: no balloon or special does, and one that two goals count flies to the
// first of them.
void AbstractWinConditionHUD::CatchUp() {
    if (!IsBehind()) return;
    bool isAwaiting = target > Missing() && BH_TileWinConditionFX::IsAnyFlying(tileType, tileColor);
    if (!isAwaiting) Count();
}

void AbstractWinConditionHUD::OnConditionUpdated(TileType type, TileColorType color) {
    if (!winCondition || type != tileType || color != tileColor) return;
    OnTileArrived();
    if (isListening) winCondition->CheckWin();
}

void AbstractWinConditionHUD::CountDown(bool jumps, bool sounds) {
    Refresh(true);
    if (jumps && animator) animator->SetTrigger("tileCollected");
    if (sounds) PostSound("UiGoalCount");
}

// ---- The number

void AbstractWinConditionHUD::SetQuantity(int quantity, bool tween) {
    constexpr double secondsForOne = 0.1;
    if (!textQuantityLabel) return;
    if (tween && target == quantity) return;    // a count that began anew with every tile would stand still
    target = quantity;
    int from = tween && shown && Host().IsActiveInScene() ? *shown : quantity;
    quantityTween.Kill();
    quantityTween = Change(from, quantity, std::max(from - quantity, 0) * secondsForOne,
                           [this](int number) {
                               shown = number;
                               textQuantityLabel->text = ToText(number);
                           })
                        .Ease(Ease::Linear)
                        .Target(*this)
                        .OnComplete([this, quantity] { CheckCompleted(quantity); });
}

void AbstractWinConditionHUD::ChangeQuantityVisibility(bool visible) { textQuantityLabel->Host().Active(visible); }

void AbstractWinConditionHUD::CheckCompleted(int quantity) {
    if (quantity > 0 || std::exchange(isCompleted, true)) return;
    ChangeQuantityVisibility(false);
    if (iconCheckAnimator) iconCheckAnimator->SetTrigger("Check");
    if (Host().IsActiveInScene()) PostSound("UiGoalCheck");
}

}    // namespace game
