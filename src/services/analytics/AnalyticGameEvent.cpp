#include "AnalyticGameEvent.h"

#include <stdexcept>

namespace game {

AnalyticGameEvent::AnalyticGameEvent(std::string eventName, Parameters more) : EventName(std::move(eventName)) {
    AddParameter("eventName", EventName);
    for (auto& [key, value] : more) AddParameter(key, value);
}

AnalyticGameEvent& AnalyticGameEvent::AddParameter(std::string key, Value value) {
    if (parameters.Find(key)) throw std::invalid_argument(EventName + " has its \"" + key + "\" already");
    parameters.entries.emplace_back(std::move(key), std::move(value));
    return *this;
}

}    // namespace game
