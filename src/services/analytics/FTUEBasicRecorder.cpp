#include "FTUEBasicRecorder.h"

#include "app/services/ServiceLocator.h"
#include "data/FindEntry.h"
#include "engine/base/Preferences.h"
#include "services/analytics/AnalyticEvents.h"
#include "services/save/SavegameManagerService.h"

namespace game {

void FTUEBasicRecorder::LoadFTUE() {
    Registries = {};
    for (auto& problem : ReadJson(The<Preferences>().GetString(FTUE_PLAYERPREF_KEY, "{}"), Registries))
        LogWarning("[FTUEBasicRecorder] " + problem);
}

void FTUEBasicRecorder::SaveFTUE() { The<Preferences>().SetString(FTUE_PLAYERPREF_KEY, WriteJson(Write(Registries))); }

bool FTUEBasicRecorder::RecordFTUE(AnalyticEvents::FtueLandmark& landmark, IAnalitycRecorder& recorder) {
    auto* progress = FindService<SavegameManagerService>();
    if (progress && progress->MaxLevelWon() > MAX_LEVEL_FTUE) return false;

    auto& steps = Registries.FtueRegistries;
    if (FindEntry(steps, &FTUERegistry::UiName, landmark.Identifier)) return false;
    int last = 0;
    for (auto& step : steps) last = std::max(last, step.FtueStep);
    if (last >= maxSteps) return false;

    auto record = [&](AnalyticGameEvent& event) {
        GenericParametersAdder.AddParametersToEvent(event);
        recorder.RecordEvent(event);
    };
    if (last == 0) {
        AnalyticEvents::TutorialBeginEvent begin;
        record(begin);
    }
    landmark.AddParameter("step_number", last + 1);
    record(landmark);

    steps.push_back({last + 1, landmark.Identifier});
    SaveFTUE();
    return true;
}

}    // namespace game
