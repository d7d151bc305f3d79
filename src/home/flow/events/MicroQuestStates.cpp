#include "MicroQuestStates.h"

#include "app/events/GameEvents.h"
#include "app/popups/PopUpManager.h"
#include "app/services/ServiceLocator.h"
#include "home/flow/HomeFSM.h"
#include "liveops/microquest/MicroQuestEventService.h"
#include "services/session/GameSessionData.h"
#include "ui/events/microquest/MicroQuestInfoRewardsPopup.h"
#include "ui/events/microquest/MicroQuestViewFacades.h"
#include "ui/home/hud/HomeUIController.h"

namespace game {

using QuestBar = MicroQuestViewFacadeInResort;

static MicroQuestEventService& MicroQuests() { return Service<MicroQuestEventService>(); }

void MicroQuestEventCheckState::Enter(const Parameters& parameters) {
    BaseHomeState::Enter(parameters);
    QuestBar::ShowOpenQuest();
    Next();
}

// ---- After a level

void BaseMicroQuestPrizesState::ShowPrizes() {
    redeemingPrizes.OnEndingWithoutShowingRewardsPopup = [this] { Next(); };
    redeemingPrizes.OnEndingWAfterShowingRewardsPopup =
        DuringVisit([this] { HomeFsm().ChangeToShowRewardTrailsState([this] { Next(); }); });
    redeemingPrizes.CheckIfSHowRewardPopup();
}

bool BaseMicroQuestPrizesState::GrantNextPrize() {
    auto& quests = MicroQuests();
    if (!quests.IsOnDate() || !quests.HavePrizesToRedeem()) return false;
    Session().AddPrizesToRewardsList(quests.GetActiveEventData()->RedeemPrizeInProgress());
    return true;
}

bool BaseMicroQuestPrizesState::CutShort() {
    listening = {};
    while (GrantNextPrize()) {}
    MicroQuests().ResetRetrievedAmounts();
    QuestBar::ShowOpenQuest();
    ShowPrizes();
    return true;
}

void UpdateQuantitiesElementMicroQuestState::Enter(const Parameters& parameters) {
    BaseHomeState::Enter(parameters);
    auto& quests = MicroQuests();
    if (!quests.IsActive()) QuestBar::Show({});
    else if (quests.IsOnDate() && quests.GetActiveEventData()->GetRetrievedAmountInLastGameLevel() > 0) {
        HomeFsm().ShowHomeUI(false);
        return HomeFsm().homeUIController->WaitWhileHomeShown(DuringVisit([this] { CountUp(); }));
    }
    // A prize may have left nothing to count.
    if (fsm->GetPreviousState() == &HomeFsm().redeemMicroQuestPrizes) ShowPrizes();
    else Next();
}

void UpdateQuantitiesElementMicroQuestState::CountUp() {
    if (!MicroQuests().IsOnDate()) return ShowPrizes();
    auto& quest = *MicroQuests().GetActiveEventData();
    int amount = quest.GetRetrievedAmountInCurrentMicroQuestLevel(), added = quest.GetRetrievedAmountInLastGameLevel();
    auto& channel = The<UpdateProgressOfMicroQuestBarEvent>();
    auto& order = channel.elementQuestUIData;
    order = {.currentValue = amount,
             .retrievedInLastLevel = added,
             .currentMaximumValue = quest.GetCurrentTarget(),
             .hasToUpdateLevel = quest.HavePrizesToRedeem(),
             .initialValue = amount - added,
             .spriteToUse = quest.ViewData.spriteInBar};
    channel.addTrails = Session().prizesToShowInRewardPopup.empty();
    channel.actionOnComplete = nullptr;
    if (order.hasToUpdateLevel) {
        quest.RetrievedAmountInLevel = std::abs(amount - order.currentMaximumValue);    // for the next round
        order.ActionToDoAfterUpdateBar = DuringVisit([this] { ChangeState(&HomeFsm().redeemMicroQuestPrizes); });
    } else channel.actionOnComplete = DuringVisit([this] { ShowPrizes(); });
    channel.Fire();
}

void RedeemMicroQuestPrizesState::Enter(const Parameters& parameters) {
    constexpr double secondsAfterLastPrize = 1, secondsBetweenRounds = 0.5;
    BaseHomeState::Enter(parameters);
    if (!GrantNextPrize()) return ShowPrizes();

    auto& quest = *MicroQuests().GetActiveEventData();
    if (quest.HasAchievedLastLevel()) {
        DelayedCall(secondsAfterLastPrize, DuringVisit([this] {
                        QuestBar::Show({});
                        ShowPrizes();
                    }));
    } else {
        QuestBar::Show(MicroQuestInitialTupleValue{0, quest.GetCurrentTarget()});
        DelayedCall(secondsBetweenRounds, DuringVisit([this] { HomeFsm().ChangeToUpdateQuantitiesOfMicroQuest(); }));
    }
}

void RedeemMicroQuestPrizesStateInBackground::Enter(const Parameters& parameters) {
    BaseHomeState::Enter(parameters);
    bool isBarBehind = MicroQuests().HavePrizesToRedeem();
    MicroQuests().RedeemWaitingPrizes();
    if (isBarBehind) QuestBar::ShowOpenQuest();
    Next();
}

bool RedeemMicroQuestPrizesStateInBackground::IsDue() const {
    return Session().previousSceneType == SceneType::SplashScene && MicroQuests().HavePrizesToRedeem();
}

// ---- The ladder. Another quest may have begun since the bar was set, and may begin while the popup is open.

void ShowMicroQuestInfoRewardsState::Enter(const Parameters& parameters) {
    BaseHomeState::Enter(parameters);
    if (!QuestBar::ShowOpenQuest()) return fsm->RevertToPreviousState();

    auto& quests = MicroQuests();
    auto& popup =
        PopUpManager::Instance()->Show<MicroQuestInfoRewardsPopup>(PopUpType::MicroQuestInfoRewardsPopup, false);
    listening += popup.OnCancel.Subscribe([this] {
        QuestBar::ShowOpenQuest();
        fsm->RevertToPreviousState();
    });
    listening += popup.OnPlayButtonPressed.Subscribe(
        [this](BasePopup& ladder) { ladder.Close(DuringVisit([this] { PlayNextLevel(); })); });
    popup.Init(quests.GetAllPrizesCurrentEvent(), quests.GetCurrentEventViewDataInCurrentLevel(),
               quests.GetInitialValuesOfActiveEvent(), quests.GetActiveEventData()->GetCurrentLevel(),
               {quests.GetTitleLocKey(), quests.GetDescriptionInfoLocKey(), quests.GetSpriteInfo()});
}

}    // namespace game
