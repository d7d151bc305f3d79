#include "Calendar.h"

#include "engine/base/Clock.h"
#include "engine/base/Process.h"

namespace game {

bool IsOfAnotherWeek(std::string_view date, WeekStart start) {
    auto then = DateTime::Parse(date);
    auto now = The<Clock>().LocalNow();
    if (!then || (now < *then && *then < now + TimeSpan::FromDays(7))) return false;
    return WeekOfYear(*then, start) != WeekOfYear(now, start);
}

bool IsEarlier(std::string_view date, std::string_view than) {
    auto first = DateTime::Parse(date), second = DateTime::Parse(than);
    return first && second && *first < *second;
}

}    // namespace game
