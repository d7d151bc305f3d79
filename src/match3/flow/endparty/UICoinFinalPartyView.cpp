#include "UICoinFinalPartyView.h"

#include "app/sound/ISoundEventListener.h"
#include "engine/motion/Moves.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"

namespace game {

void UICoinFinalPartyView::Init() {
    for (auto* label : Host().FindAllBelow<Label>(Include::All)) label->text = "+" + std::to_string(coinsComboBonus);
    Host().Position(fromPosition);
    if (fromPosition != toPosition) return TravelCoins();
    OnTweenComplete();
    PostSound(audioEvent);
}

void UICoinFinalPartyView::TravelCoins() {
    engine::Move(Host(), toPosition, timeTravel).Ease(easeType).OnComplete([this] { OnTweenComplete(); });
    PostSound("CoinsUp");
    AnimateFlight();
}

void UICoinFinalPartyView::OnTweenComplete() {
    Animate("destroy");
    OnCoinArrived.Raise();
    Host().Destroy(timeAutoDestroy);
}

void UICoinFinalPartyView::OnDestroy() {
    OnCoinDestroyed.Raise();
    OnCoinDestroyed.Clear();
}

}    // namespace game
