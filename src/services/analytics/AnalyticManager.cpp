#include "AnalyticManager.h"

#include "engine/base/Log.h"
#include "services/analytics/SharedVariablesPlayerPrefs.h"

namespace game {

AnalyticManager::AnalyticManager(std::unique_ptr<IParameterAdderHelper> adder,
                                 std::unique_ptr<IAnalitycRecorder> recorder,
                                 std::unique_ptr<IFTUERecorder> ftueRecorder)
    : GenericParametersAdder(std::move(adder)),
      EventRecorder(std::move(recorder)),
      IftueRecorder(std::move(ftueRecorder)) {}

void AnalyticManager::Initialize() {
    LogInfo("<color=#0000FF>[AnalyticManager] Starting </color>");
    LoadFTUE();
    EventRecorder->StartSDK();
    SharedVariables = std::make_unique<SharedVariablesPlayerPrefs>();
}

// Deals report between the price and what it buys, so a report that fails must not end them.
void AnalyticManager::RecordEvent(AnalyticGameEvent&& event, bool addGenericParameters) {
    Guarded([&] {
        if (addGenericParameters) GenericParametersAdder->AddParametersToEvent(event);
        EventRecorder->RecordEvent(event);
    });
}

void AnalyticManager::RecordFTUE(AnalyticEvents::FtueLandmark&& landmark) {
    IftueRecorder->RecordFTUE(landmark, *EventRecorder);
}

}    // namespace game
