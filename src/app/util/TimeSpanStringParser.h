#pragma once

#include "data/Engine.h"
#include "engine/base/DateTime.h"

#include <string_view>

namespace game {

class ITimeSpanStringParser {
public:
    virtual ~ITimeSpanStringParser() = default;
    virtual TimeSpan ParseFromString(std::string_view timeSpanAsString) const = 0;    // throws for what is none
};

// Reads "days:hours:minutes:seconds", of which only the days must be there.
class FromDayToSecondTimeSpanStringParser : public ITimeSpanStringParser {
public:
    explicit FromDayToSecondTimeSpanStringParser(char separator) : separator(separator) {}
    TimeSpan ParseFromString(std::string_view timeSpanAsString) const override;

private:
    char separator;
};

}    // namespace game
