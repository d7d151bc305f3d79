#include "MicroQuestInfoRewardsPopup.h"

#include "engine/base/Translations.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "ui/events/microquest/MicroQuestLadderViews.h"
#include "ui/events/microquest/MicroQuestTimerController.h"
#include "ui/events/microquest/MicroQuestViewFacades.h"

namespace game {

void MicroQuestInnerInfoWindow::Initialize(const std::string& titleTerm, const std::string& descriptionTerm,
                                           const Sprite* picture) {
    title->text = Translate(titleTerm);
    description->text = Translate(descriptionTerm);
    illustration->sprite = picture;
    CancelPopup();
}

void MicroQuestInfoRewardsPopup::Init(const std::vector<MicroQuestEventDataRewards>& rewards,
                                      const MicroQuestEventViewData& viewData, MicroQuestInitialTupleValue initialValue,
                                      int currentLevel, const MicroQuestInnerInfoData& innerInfo) {
    Initialize();
    titleText->text = Translate(viewData.titleLocationKey);
    microQuestInnerInfoWindow->Initialize(innerInfo.titleLocKey, innerInfo.descriptionInfoLocKey, innerInfo.spriteInfo);
    microQuestViewFacade->Init({initialValue, viewData});
    ShowLadder(rewards, currentLevel);
    microQuestTimerController->Init(viewData);
    microQuestTimerController->CancelAtEnd(*this);
    microQuestTimerController->StartTimer();
}

void MicroQuestInfoRewardsPopup::ShowLadder(const std::vector<MicroQuestEventDataRewards>& rewards, int currentLevel) {
    for (auto& row : std::exchange(rows, {})) row->DestroyNow();
    int last = static_cast<int>(rewards.size()) - 1;
    for (int step = 0; auto& reward : rewards) {
        using enum CounterPositionValue;
        auto position = step == 0 ? First : step == last ? Last : Middle;
        auto& row = Copy(*rowTemplate, &scrollRect->content->Host());
        row.Init({.Counter = step + 1,
                  .ProductReceived = reward.ReceivedProducts,
                  .Prize = reward.SpriteOfPrize,
                  .Claimed = reward.Claimed,
                  .CounterPrefab = counterSpriteList.at(std::to_underlying(position)).Get(),
                  .IsLast = step == last,
                  .IsInProgress = step == currentLevel});
        rows.emplace_back(&row.Host());
        ++step;
    }

    constexpr int stepsSeenAtStart = 4;
    if (!rows.empty()) ScrollTo(*rows.at(std::min(currentLevel < stepsSeenAtStart ? 1 : currentLevel, last)));
}

void MicroQuestInfoRewardsPopup::ScrollTo(const SceneObject& target) {
    scrollRect->SnapTo(target);
    scrollRect->Reveal(target.Need<engine::Area>());
}

void MicroQuestInfoRewardsPopup::OnBackKey() {
    if (microQuestInnerInfoWindow->IsOpen()) microQuestInnerInfoWindow->CancelPopup();
    else Cancel();
}

}    // namespace game
