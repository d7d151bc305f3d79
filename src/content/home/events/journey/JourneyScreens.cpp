#include "app/events/GameEvents.h"
#include "app/sound/SoundComponents.h"
#include "content/home/events/EventScreens.h"
#include "content/home/events/journey/JourneyPopup.h"
#include "content/home/hud/HudParts.h"
#include "content/level/hud/Motions.h"
#include "engine/scene/Templates.h"
#include "ui/events/journey/LevelQuestEventView.h"
#include "ui/home/hud/HomeUIController.h"

namespace game {

static void BuildJourneyButton(SceneObject& root) {
    root.Add<engine::Area>().Size({150, 170});
    auto& view = root.Add<LevelQuestEventView>();
    root.Add<Button>().Wire(view, &LevelQuestEventView::ShowEventInfo);
    root.Add<ButtonSound>();

    auto& emblem = AddImage(root, "emblem", "events/journey/porthole").PlaceAt(at::top, {0, -72}, {140, 140});
    auto& boat = AddImage(emblem, "boat", "events/journey/token").PlaceAt(at::centre, {0, 8}, {100, 100});
    view.animator = &Sway(boat.OwnArea(), 7, 3).Host().Need<Animator>();
    auto& plate = AddImage(root, "timer", "interface/counter").PlaceAt(at::bottom, {0, 26}, {150, 46});
    view.timeLabel = &AddNumber(plate, "time left", 28).Fill(12, 2, 12, 2);
    auto badge = AddBadge(emblem);
    view.btnAlert = &badge.icon;
    view.alertQuantity = &badge.number;
    view.trailReceiver = &root;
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
