#include "Match3Utils.h"

#include "app/services/ServiceLocator.h"
#include "data/FindEntry.h"
#include "engine/base/Strings.h"
#include "match3/board/setup/Match3DataLoaderService.h"
#include "services/analytics/AnalyticsService.h"
#include "services/config/RemoteConfigManager.h"

namespace game::Match3Utils {

int ReturnMovementsOfLevel(int level, const std::vector<LevelMovements>& levelMovementsArray) {
    auto* entry = FindEntry(levelMovementsArray, &LevelMovements::Level, level);
    return entry ? entry->Movements : -1;
}

void SendFTUEsOfStepInGameTutorial(int showedInLevel, int index) {
    Service<AnalyticsService>().Analytics().RecordFTUE(
        AnalyticEvents::FtueLandmark(Format("TutorialInGame_{0}_{1}", showedInLevel, index)));
}

void SendFTUEsOfInGameTutorial(TutorialName tutorialName) {
    auto* tutorial = Service<Match3DataLoaderService>().GetInGameTutorial(tutorialName);
    if (!tutorial) return;
    for (int index = 0; index < std::ssize(tutorial->tutorialSteps); ++index)
        if (tutorial->tutorialSteps[index].hasToSendFtue) SendFTUEsOfStepInGameTutorial(tutorial->showedInLevel, index);
}

}    // namespace game::Match3Utils
