#include "MicroQuestViewFacades.h"

#include "app/services/ServiceLocator.h"
#include "app/sound/ISoundEventListener.h"
#include "app/util/WaglyDogUtils.h"
#include "data/MicroQuest.h"
#include "engine/motion/Moves.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "liveops/microquest/MicroQuestEventService.h"
#include "ui/events/microquest/MicroQuestBars.h"
#include "ui/events/microquest/MicroQuestTimerController.h"
#include "ui/home/hud/GameLevelButton.h"
#include "ui/home/trails/TrailsGenerators.h"

namespace game {

// ---- The prize

void MicroQuestPrizeInfoSetter::Init(const MicroQuestEventViewData& viewData) {
    image->sprite = viewData.spriteOfPrize;
    auto* product = viewData.productsReceived.empty() ? nullptr : &viewData.productsReceived.front();
    bool isInfinite = product && WaglyDogUtils::IsProductInfiniteBooster(*product);
    infiniteQuantityContainer->Active(isInfinite);
    notInfiniteQuantityContainer->Active(product && !isInfinite);
    auto& quantity = isInfinite ? infiniteQuantityText : notInfiniteQuantityText;
    if (product) quantity->text = WaglyDogUtils::GetQuantityTextForProduct(*product, true);
}

void MicroQuestPrizeInfoSetter::OversizePrizeImage(std::function<void()> afterwards) {
    PostSound("UiGoalCheck");
    Scale(image->Host(), Host().LocalScale() + Vector3{1, 1, 1} * scaleResizeValue, resizeDuration)
        .Ease(Ease::OutBack)
        .Target(*this)
        .OnComplete([this, afterwards = std::move(afterwards)] { ResetPrizeImage(afterwards); });
}

void MicroQuestPrizeInfoSetter::ResetPrizeImage(const std::function<void()>& afterwards) {
    image->Host().LocalScale({1, 1, 1});
    if (afterwards) afterwards();
}

// ---- The whole

void MicroQuestViewFacade::Init(const MicroquestData& data) {
    microQuestPrizeInfoSetter->Init(data.microQuestEventViewData);
    eventTypeIcon->sprite = data.microQuestEventViewData.spriteInBar;
}

void MicroQuestViewInPopupsFacade::Init(const MicroquestData& data) {
    MicroQuestViewFacade::Init(data);
    microQuestBarController->Initialize(data.microQuestInitialTupleValue);
}

// ---- In the yard

void MicroQuestViewFacadeInResort::Init(const MicroquestData& data) {
    MicroQuestViewFacade::Init(data);
    genericTrailsGenerator->Initialization();    // tiles that still fly here are counted already
    microQuestBarController->StopCounting();
    microQuestBarController->Initialize(data.microQuestInitialTupleValue);
    completedLevels = microQuestBarController->OnCompletedLevel.Subscribe(
        [this](const std::function<void()>& action) { microQuestPrizeInfoSetter->OversizePrizeImage(action); });
    microQuestTimerController->Init(data.microQuestEventViewData);
    microQuestTimerController->StartTimer();
}

void MicroQuestViewFacadeInResort::SetBarStatus(const SetStatusMicroQuestBarEvent& channel) {
    if (channel.status) Init(*channel.MicroquestData);
    microQuestBarController->SetBarStatus(channel.status);
}

void MicroQuestViewFacadeInResort::UpdateBar(const UpdateProgressOfMicroQuestBarEvent& channel) {
    if (channel.actionOnComplete) microQuestBarController->OnEndedMovement = channel.actionOnComplete;
    elementUiData = channel.elementQuestUIData;
    if (!channel.addTrails) return microQuestBarController->UpdateBar(elementUiData);

    auto& trails = *genericTrailsGenerator;
    auto* icon = &eventTypeIcon->Host();
    trails.Initialization();
    trails.UpdateTrailPosition(icon, icon, {}, buttonView->GetTrailReceiver());
    trails.GenerateTrail(elementUiData.spriteToUse, elementUiData.retrievedInLastLevel,
                         [this] { OnFinishTravelling(); });
}

void MicroQuestViewFacadeInResort::Show(std::optional<MicroQuestInitialTupleValue> values) {
    auto& channel = The<SetStatusMicroQuestBarEvent>();
    channel.status = values.has_value();
    if (values)
        channel.MicroquestData = std::make_shared<const MicroquestData>(
            MicroquestData{*values, Service<MicroQuestEventService>().GetCurrentEventViewDataInCurrentLevel()});
    channel.Fire();
}

bool MicroQuestViewFacadeInResort::ShowOpenQuest() {
    auto& quests = Service<MicroQuestEventService>();
    bool isOpen = quests.OpenCurrentQuest();
    Show(isOpen ? std::optional(quests.GetInitialValuesOfActiveEvent()) : std::nullopt);
    return isOpen;
}

// The timer hides itself at the end.
void MicroQuestViewFacadeInResort::ReplaceEndedQuest() const {
    if (microQuestBarController->barContainer->IsActive() && !microQuestTimerController->Host().IsActive())
        ShowOpenQuest();
}

void MicroQuestViewFacadeInResort::OnFinishTravelling() {
    PostSound("UiGoalCount");
    microQuestBarController->UpdateBar(elementUiData);
}

}    // namespace game
