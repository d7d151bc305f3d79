#include "MicroQuestBars.h"

#include "data/MicroQuest.h"
#include "engine/base/Strings.h"
#include "engine/motion/Moves.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace game {

void MicroQuestBarController::Initialize(const MicroQuestInitialTupleValue& values) {
    maximumQuantityText->text = Format("/{0}", values.MaximumCurrentValue);
    ShowAmount(static_cast<float>(values.CurrentValue), values.MaximumCurrentValue);
}

void MicroQuestBarController::ShowAmount(float amount, int maximum) {
    quantityText->text = ToText(static_cast<int>(amount));
    fillImage->fillAmount = amount / static_cast<float>(std::max(maximum, 1));
}

// ---- In the yard

void MicroQuestBarControllerInResort::UpdateBar(const ElementMicroQuestUIData& order) {
    tilesUIData = order;
    if (!prizeJustRedeemed) ShowAddedAmount();
    Initialize({order.initialValue, order.currentMaximumValue});
    int end = order.hasToUpdateLevel ? order.currentMaximumValue : order.currentValue;
    tween.Kill();
    tween = IterateValuesOfQuantity(static_cast<float>(order.initialValue), end, order.currentMaximumValue)
                .OnComplete([this] { CheckIfUpdateLevel(); });
}

void MicroQuestBarControllerInResort::ShowAddedAmount() {
    infoQuantityText->text = Format("+{0}", tilesUIData.retrievedInLastLevel);
    auto& label = infoQuantityText->Host();
    label.Active(true);
    PunchScale(label, {punchScaleFactor, punchScaleFactor, 1}, 1, 1, 1).OnComplete([&label] { label.Active(false); });
}

TweenPlan MicroQuestBarControllerInResort::IterateValuesOfQuantity(float from, int to, int maximum) {
    auto show = [this, maximum](float amount) { ShowAmount(amount, maximum); };
    return Change(from, static_cast<float>(to), incrementDuration, show).Ease(Ease::Linear).Target(*this);
}

void MicroQuestBarControllerInResort::CheckIfUpdateLevel() {
    if (tilesUIData.hasToUpdateLevel) {
        prizeJustRedeemed = true;
        OnCompletedLevel.Raise(tilesUIData.ActionToDoAfterUpdateBar);
    } else if (auto action = std::exchange(OnEndedMovement, nullptr)) action();
}

}    // namespace game
