#pragma once

#include "data/Engine.h"
#include "engine/base/Value.h"

#include <initializer_list>
#include <string>
#include <utility>

namespace game {

// Something that happened in the game, with texts and whole numbers that tell more about it. They are sent in the order
// in which they were added; the event's own name is the first.
class AnalyticGameEvent {
public:
    virtual ~AnalyticGameEvent() = default;

    AnalyticGameEvent& AddParameter(std::string key, Value value);    // throws for a key that is there already
    const Dictionary& GetAll() const { return parameters; }

    const std::string EventName;

protected:
    using Parameters = std::initializer_list<std::pair<const char*, Value>>;
    explicit AnalyticGameEvent(std::string eventName, Parameters more = {});

private:
    Dictionary parameters;
};

}    // namespace game
