#include "FirebaseRecorder.h"

#include "app/services/ServiceLocator.h"
#include "platform/Backend.h"
#include "services/analytics/AnalyticGameEvent.h"
#include "services/save/SavegameManagerService.h"

namespace game {

void FirebaseRecorder::RecordEvent(const AnalyticGameEvent& event) {
    platform::TextPairs parameters;
    for (auto& [key, value] : event.GetAll().entries)
        parameters.emplace_back(key, value.As<std::string>() ? *value.As<std::string>() : WriteJson(value));

    auto* progress = FindService<SavegameManagerService>();
    auto& analytics = The<platform::Backend>().analytics;
    analytics.SetUserProperty("max_level", std::to_string(progress ? progress->MaxLevelWon() : 0));
    analytics.LogEvent(event.EventName, parameters);
}

}    // namespace game
