#include "LevelInfoPopup.h"

#include "app/popups/PopUpManager.h"
#include "app/tutorials/HomeTutorialManager.h"
#include "data/LevelGame.h"
#include "data/LevelInfoPopupData.h"
#include "engine/base/Strings.h"
#include "engine/base/Translations.h"
#include "match3/flow/briefing/WinConditionController.h"
#include "match3/flow/goals/AbstractWinCondition.h"
#include "ui/events/microquest/MicroQuestViewFacades.h"
#include "ui/events/tournament/LeaderboardRows.h"
#include "ui/popups/BoosterViewManager.h"
#include "ui/popups/levelinfo/StreakViews.h"

namespace game {

// ---- The popup before any level

void BaseLevelInfoPopup::InitializeBoosterManager(BoostersService& boostersService) {
    boosterViewManager->Init(boostersService);
}

void BaseLevelInfoPopup::SetUpPopup(const BaseLevelInfoPopupData& data) {
    Initialize();
    LevelGame = data.LevelGame;
    BlockLevelInfoCloseUntil = data.BlockLevelInfoCloseUntil;
    winConditionController->Initialize(WinCondition.Get());
    selections =
        boosterViewManager->OnSelectBooster.Subscribe([this](BoosterType type) { OnSelectBoosterHandler.Raise(type); });
    purchases = boosterViewManager->OnBuyBooster.Subscribe(
        [this](BoosterType type) { Close([this, type] { OnBuyBooster.Raise(type); }); });

    bool hasBar = data.MicoquestActive && data.MicroQuestEventViewData.hasBeenInitializedBefore;
    if (hasBar) microQuestBarFacade->Init({data.MicroquestInitialTupleValue, data.MicroQuestEventViewData});
    microquestBar->Active(hasBar);
    title->Active(!data.MicoquestActive);
    smallTitle->Active(data.MicoquestActive);

    leaderboardBackground->Active(data.PlayerIsInTournament && !data.LeaderboardServiceSortedCachedUsers.empty());
    leaderboardListLoader->Init();
    leaderboardListLoader->LoadUsers(data.LeaderboardServiceSortedCachedUsers, data.CurrentUser);
}

void BaseLevelInfoPopup::Play() {
    Close([this] { OnPlay.Raise(); });
}

void BaseLevelInfoPopup::Cancel() {
    if (LevelGame->id >= BlockLevelInfoCloseUntil) BasePopup::Cancel();
}

void BaseLevelInfoPopup::OnBackKey() {
    if (!HomeTutorialManager->IsTutorialActive()) Cancel();
}

void BaseLevelInfoPopup::OnDisable() {
    purchases.Disconnect();
    selections.Disconnect();
}

// ---- The popup before a level of the campaign

void LevelInfoPopup::SetUpPopup(const LevelInfoPopupData& data) {
    BaseLevelInfoPopup::SetUpPopup(data);
    levelTitle->text = smallLevelTitle->text = Format("{0} {1}", Translate("LevelTitleKeyId"), LevelGame->id);
    exitButton->Active(data.maxLevelWon > 1);

    infoStreakPopupIsShowed = false;
    infoRequests = streakViewManager->OnInfoButtonPressed.Subscribe(this, &LevelInfoPopup::StreakInfoButtonPressed);
    currentStreakNumber = data.streakSpriteSpriteData.currentStreakNumber;
    if (currentStreakNumber < 0) streakViewManager->Deactivate();
    else streakViewManager->Init(data.streakSpriteSpriteData);

    extraMovesWaglyPass->Active(data.extraMovementsWaglyPassNumber != 0);
    extraMovementsWaglyPassText->text = Format("+{0}", data.extraMovementsWaglyPassNumber);
    extraMovesInfo->Active(false);
}

void LevelInfoPopup::OnDisable() {
    BaseLevelInfoPopup::OnDisable();
    infoRequests.Disconnect();
}

void LevelInfoPopup::AddSubscriptionOfInfoButton() { streakViewManager->AddSubscription(); }

void LevelInfoPopup::StreakInfoButtonPressed() {
    if (std::exchange(infoStreakPopupIsShowed, true)) return;
    auto& info = PopUpManager::Instance()->PreloadPopUp<StreakInfoWindowPopup>(PopUpType::StreakInfoWindowPopup);
    infoEnd = info.OnInfoPopupClosed.Subscribe(this, &LevelInfoPopup::CancelStreakInfoWindow);
    info.SetUpPopup(currentStreakNumber);
    info.Initialize();
    PopUpManager::Instance()->Show(PopUpType::StreakInfoWindowPopup, false);
}

void LevelInfoPopup::CancelStreakInfoWindow() {
    infoStreakPopupIsShowed = false;
    infoEnd.Disconnect();
    PopUpManager::Instance()->GetPopup<StreakInfoWindowPopup>(PopUpType::StreakInfoWindowPopup)->Close();
}

void LevelInfoPopup::ShowExtraMovesInfo() {
    extraMovesInfo->Active(true);
    hiding.Stop();
    hiding = CallLater(hideExtraMovesInfoTime, [this] { extraMovesInfo->Active(false); });
}

}    // namespace game
