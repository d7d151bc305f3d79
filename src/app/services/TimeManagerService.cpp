#include "TimeManagerService.h"

#include "engine/base/Clock.h"
#include "engine/base/Types.h"

namespace game {

static const TypeTable timeTypes{Type::Of<TimeManagerService, LoadableComponent>("Services.TimeManagerService")};

static int DaysSinceMonday(DateTime time) { return (time.DayOfWeek() + 6) % 7; }

int WeekOfYear(DateTime date, WeekStart start) {
    int daysBeforeNewYear = (DateTime::Of(date.Year(), 1, 1).DayOfWeek() - static_cast<int>(start) + 7) % 7;
    return (daysBeforeNewYear + date.DayOfYear() - 1) / 7 + 1;
}

DateTime TimeManagerService::Now() const { return The<Clock>().LocalNow(); }

DateTime TimeManagerService::ParseString(std::string_view text) const {
    if (auto time = DateTime::Parse(text)) return *time;
    throw std::invalid_argument("\"" + std::string(text) + "\" is no date");
}

bool TimeManagerService::AreWeOnTimeSpan(std::string_view start, std::string_view end) const {
    if (start.empty() || end.empty()) return false;
    return ParseString(start) < Now() && Now() < ParseString(end);
}

bool TimeManagerService::AreWeOnWeekend() const { return DaysSinceMonday(Now()) >= 5; }

DateTime TimeManagerService::StartOfThisSaturday() const {
    return Now().Date() + TimeSpan::FromDays(5 - DaysSinceMonday(Now()));
}

DateTime TimeManagerService::EndOfNextSunday() const {
    return Now().Date() + TimeSpan::FromDays(7 - DaysSinceMonday(Now())) - TimeSpan::FromSeconds(1);
}

}    // namespace game
