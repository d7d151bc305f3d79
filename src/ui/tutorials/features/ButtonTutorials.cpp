#include "ButtonTutorials.h"

#include "app/services/ServiceLocator.h"
#include "engine/scene/Scenes.h"
#include "liveops/levelquest/LevelQuestEventService.h"
#include "liveops/microquest/MicroQuestEventService.h"
#include "liveops/roadmap/RoadMapsService.h"
#include "liveops/seasonpass/WaglyPassLiveOpService.h"
#include "services/levels/EndlessModeManagerService.h"
#include "services/rewards/AchievementsManagerService.h"
#include "services/save/SavegameManagerService.h"
#include "services/tournament/OnlineModeUtils.h"
#include "ui/events/journey/LevelQuestEventView.h"
#include "ui/events/microquest/MicroQuestBars.h"
#include "ui/events/pass/WaglyPassLiveOpButton.h"
#include "ui/events/roadmap/RoadMapUIController.h"
#include "ui/home/hud/AchievementsButtonView.h"
#include "ui/home/hud/GameLevelButton.h"
#include "ui/home/hud/HomeUIController.h"
#include "ui/home/hud/TournamentButtons.h"

namespace game {

// ---- What these tutorials have in common

void FeatureButtonTutorial::FindButton() {
    auto* screen = The<Scenes>().FindFirst<HomeUIController>();
    auto* view = screen ? ButtonOn(*screen) : nullptr;
    Button = view && view->Host().IsActiveInScene() ? &view->Host() : nullptr;
}

void FeatureButtonTutorial::Init() {
    HomeButtonTutorial::Init();
    homeUIController->ShowHome(false);
}

void FeatureButtonTutorial::ShowButton() {
    waitsForTap = true;
    FindButton();    // it may have been made anew meanwhile
    if (!Button) return;
    EnlightenButton(*Button, sortingOrderButton, true, [this] { GoToNextStep(); });
    SetArrowPosition(*Button, *arrowObject, arrowOffset);
}

void FeatureButtonTutorial::RemoveLightOfButton() {
    waitsForTap = false;
    StopPointing();
}

// An event whose time runs out takes its button away, and nothing would be left to touch.
void FeatureButtonTutorial::OnFrame() {
    if (waitsForTap && !(Button && Button->IsActiveInScene())) GoToNextStep();
}

// ---- Each tutorial's condition and button

bool DecorationAchievementsTutorial::IsFeatureOpen() const {
    return SavegameManagerService->MaxLevelWon() >= Service<AchievementsManagerService>().MinLevelAchievementsShow();
}
Component* DecorationAchievementsTutorial::ButtonOn(HomeUIController& screen) const {
    return screen.uIAchievementsController->achievementsButtonView.Get();
}

bool WaglyPassTutorial::IsFeatureOpen() const { return Service<WaglyPassLiveOpService>().IsActive(); }
Component* WaglyPassTutorial::ButtonOn(HomeUIController& screen) const {
    return screen.waglyPassLiveOpUIController->WaglyPassLiveOpButton();
}

bool LevelQuestZevirJourneyTutorial::IsFeatureOpen() const {
    auto& journey = Service<LevelQuestEventService>();
    return journey.IsOnDate() && journey.IsActive();
}
Component* LevelQuestZevirJourneyTutorial::ButtonOn(HomeUIController& screen) const {
    return screen.levelQuestEventController->LevelQuestEventButton();
}

bool MicroquestsTutorial::IsFeatureOpen() const { return Service<MicroQuestEventService>().IsActive(); }
Component* MicroquestsTutorial::ButtonOn(HomeUIController& screen) const {
    return screen.eventBarPlace->FindBelow<MicroQuestBarController>();
}

bool RoadMapTutorial::IsFeatureOpen() const {
    auto& roadMap = Service<RoadMapsService>();
    return roadMap.IsActive() && roadMap.GetViewData().hasBeenInitialized;
}
Component* RoadMapTutorial::ButtonOn(HomeUIController& screen) const {
    return screen.roadMapUIController->liveOpButton.Get();
}

bool DududodizuVivoTutorial::IsFeatureOpen() const { return OnlineModeUtils::ModeCanBePlayed(); }
Component* DududodizuVivoTutorial::ButtonOn(HomeUIController& screen) const {
    return screen.onlineModeJoinButtonController->JoinButtonView();
}

bool EndlessModeTutorial::IsFeatureOpen() const { return Service<EndlessModeManagerService>().IsEndlessMode(); }
Component* EndlessModeTutorial::ButtonOn(HomeUIController& screen) const { return screen.gameLevelButton.Get(); }

}    // namespace game
