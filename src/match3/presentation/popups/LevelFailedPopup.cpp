#include "LevelFailedPopup.h"

#include "data/LevelGame.h"
#include "engine/base/Strings.h"
#include "engine/base/Translations.h"
#include "match3/flow/briefing/WinConditionController.h"
#include "match3/flow/goals/AbstractWinCondition.h"
#include "services/session/GameSessionData.h"
#include "ui/popups/BoosterViewManager.h"

namespace game {

void LevelFailedPopup::SetupLevelGame(const LevelGame& level, bool isEndlessMode, bool hasFailed) {
    Initialize();
    if (levelFailedText) levelFailedText->text = hasFailed ? Translate("LevelFailedTextKeyId") : "";
    defeatView->Active(hasFailed);
    newStartView->Active(!hasFailed);
    purchases = boosterViewManager->OnBuyBooster.Subscribe(this, &LevelFailedPopup::BuyBooster);
    selections = boosterViewManager->OnSelectBooster.Subscribe(this, &LevelFailedPopup::SelectBooster);
    winConditionController->WinConditionsRequired(winCondition.Get());
    exitBtn->Host().Active(GameSessionData->CurrentLevel != 1);
    if (!levelLabel) return;
    levelLabel->text = Format(Translate(levelText), level.id);
    levelLabel->Host().Active(!isEndlessMode);
    infiniteSymbol->Active(isEndlessMode);
}

void LevelFailedPopup::InitializeBoosterManager(BoostersService& boostersService) {
    boosterViewManager->Init(boostersService);
}

void LevelFailedPopup::BuyBooster(BoosterType type) {
    if (IsWaiting()) Close([this, type] { OnBuyBooster.Raise(type); });
}

void LevelFailedPopup::OnDisable() {
    purchases.Disconnect();
    selections.Disconnect();
}

}    // namespace game
