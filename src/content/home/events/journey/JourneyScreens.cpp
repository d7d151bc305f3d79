#include "app/events/GameEvents.h"
#include "content/home/events/EventParts.h"
#include "content/home/events/EventScreens.h"
#include "content/home/events/journey/JourneyPopup.h"
#include "content/home/hud/HudParts.h"
#include "engine/scene/Templates.h"
#include "ui/events/journey/LevelQuestEventView.h"
#include "ui/home/hud/HomeUIController.h"

namespace game {

static void BuildJourneyButton(SceneObject& root) {
    auto& view = root.Add<LevelQuestEventView>();
    AddEventButton(view, "events/journey/porthole", "events/journey/token", {0, 8})
        .Wire(view, &LevelQuestEventView::ShowEventInfo);
}

void RegisterJourneyTemplates() {
    The<Templates>().Register("liveops/LevelQuestButton", BuildJourneyButton);
    The<Templates>().Register("popups/LevelQuestEvent", BuildJourneyPopup);
}

void AddJourneyToHud(HomeUIController& screen) {
    using Owner = UILevelQuestEventController;
    auto& owner = screen.Host().Add<Owner>();
    owner.container = screen.buttonsRight;
    Answer<ClearQuestEventListEvent>(owner, &Owner::ClearList);
    Answer<AddLevelQuestEvent>(owner, &Owner::AddSinglePlayerEventData);
    screen.levelQuestEventController = &owner;
}

}    // namespace game
