#include "JourneyStates.h"

#include "app/events/GameEvents.h"
#include "app/services/ServiceLocator.h"
#include "home/flow/HomeFSM.h"
#include "liveops/levelquest/LevelQuestEventService.h"
#include "services/session/GameSessionData.h"

namespace game {

void LevelQuestEventCheckState::Enter(const Parameters* parameters) {
    BaseHomeState::Enter(parameters);
    auto& journey = Service<LevelQuestEventService>();
    if (!journey.IsActive()) return Next();
    if (!journey.HasBeenShownBefore()) {
        if (!journey.IsOnDate()) return Next();
        journey.UpdateHourAndDateStart(*journey.GetActiveSinglePlayerEvent());
        journey.StartEvent();
    }

    // On the way in from a level the badge keeps its number until the level's token has reached it.
    bool awaitsToken = Session().previousSceneType == SceneType::GameScene && journey.CanShowTokens() &&
                       fsm->GetPreviousState() != &HomeFsm().showLevelQuestEventState;
    The<ClearQuestEventListEvent>().Fire();
    auto& news = The<AddLevelQuestEvent>();
    news.levelQuestEventViewData = journey.GetActiveSinglePlayerEvent();
    if (!awaitsToken) news.prizesQuantity = journey.GetQuantityOfCheckpointsToClaim();
    news.Fire();
    Next();
}

void ShowLevelQuestEventState::Enter(const Parameters* parameters) {
    BaseHomeState::Enter(parameters);
    ChangeToBrowsingState();
}

void HomeFSM::ChangeToShowLevelQuestStateFromTutorial(JourneyView journey, bool openInfoPopup) {
    using Params = ShowLevelQuestEventState::Params;
    ChangeState(&showLevelQuestEventState,
                Parameters{{Params::LevelEventQuest, journey}, {Params::OpenInfoPopup, openInfoPopup}});
}

}    // namespace game
