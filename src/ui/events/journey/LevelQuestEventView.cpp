#include "LevelQuestEventView.h"

#include "app/events/GameEvents.h"
#include "data/LevelQuest.h"
#include "ui/popups/PopupTimer.h"

namespace game {

void LevelQuestEventView::Init(JourneyView journey) {
    viewData = std::move(journey);
    timer->Init(viewData->ElementTimeRepeatUIData, viewData->eventTimeName);
    timer->HideAtEnd(Host());
}

// ---- The button's controller

void UILevelQuestEventController::ClearList() {
    presses.Disconnect();
    if (levelQuestEventButton) levelQuestEventButton->Host().DestroyNow();
}

void UILevelQuestEventController::AddSinglePlayerEventData(const AddLevelQuestEvent& event) {
    SceneObject* pattern = event.levelQuestEventViewData->iconPrefabToShow;
    auto& button = Copy(*pattern, container.Get()).Need<LevelQuestEventView>();
    levelQuestEventButton = &button;
    button.Host().SiblingIndex(0);
    button.Init(event.levelQuestEventViewData);
    AddSubscription();
    button.ShowExclamation(event.prizesQuantity);
}

void UILevelQuestEventController::AddSubscription() {
    if (levelQuestEventButton)
        presses =
            levelQuestEventButton->OnButtonPressed.Subscribe(this, &UILevelQuestEventController::ShowEventButtonInfo);
}

}    // namespace game
