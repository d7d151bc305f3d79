#include "TimeSpanStringParser.h"

#include "engine/base/Strings.h"

#include <array>
#include <stdexcept>

namespace game {

TimeSpan FromDayToSecondTimeSpanStringParser::ParseFromString(std::string_view timeSpanAsString) const {
    constexpr std::array<std::int64_t, 4> secondsOf{86400, 3600, 60, 1};
    auto parts = Split(timeSpanAsString, separator);
    if (parts.size() > secondsOf.size())
        throw std::out_of_range(
            "You can pass at most four attributes to create the timespan: days:hours:minutes:seconds");
    std::int64_t seconds = 0;
    for (std::size_t i = 0; i < parts.size(); ++i) {
        auto number = ParseInt(parts[i]);
        if (!number) throw std::invalid_argument("\"" + parts[i] + "\" is no whole number");
        seconds += *number * secondsOf[i];
    }
    return {seconds * TimeSpan::ticksPerSecond};
}

}    // namespace game
