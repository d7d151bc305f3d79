#include "BriefingController.h"

#include "match3/flow/logic/Match3BoardGameLogic.h"

namespace game {

void BriefingController::OnEnable() {
    moments += Match3BoardGameLogic::OnStartGame.Subscribe([this] {
        if (auto* animator = canvas ? canvas->Find<Animator>() : nullptr) animator->SetTrigger("Show");
    });
    moments += BriefingWinConditionAnimatorBehaviour::OnBriefingFinished.Subscribe(
        this, &BriefingController::OnBriefingFinishedHandler);
}

void BriefingController::OnBriefingFinishedHandler() {
    if (std::exchange(isOver, true)) return;
    OnBriefingCanvasFinished.Raise();
    if (canvas) canvas->Active(false);
}

}    // namespace game
