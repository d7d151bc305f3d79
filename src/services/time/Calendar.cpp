#include "Calendar.h"

#include "engine/base/Clock.h"
#include "engine/base/Process.h"

namespace game {

static DateTime BeginOfWeek(DateTime date, WeekStart start) {
    return date.Date() - TimeSpan::FromDays((date.DayOfWeek() - static_cast<int>(start) + 7) % 7);
}

bool IsOfAnotherWeek(std::string_view date, WeekStart start) {
    auto then = DateTime::Parse(date);
    return then && (BeginOfWeek(*then, start) < BeginOfWeek(The<Clock>().LocalNow(), start) ||
                    LiesAhead(then, TimeSpan::FromDays(7)));
}

bool IsEarlier(std::string_view date, std::string_view than) {
    auto first = DateTime::Parse(date), second = DateTime::Parse(than);
    return first && second && *first < *second;
}

bool LiesAhead(std::optional<DateTime> moment, TimeSpan by) { return moment && *moment - The<Clock>().LocalNow() > by; }

}    // namespace game
