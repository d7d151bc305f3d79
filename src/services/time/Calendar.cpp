#include "Calendar.h"

#include "engine/base/Clock.h"
#include "engine/base/Process.h"

namespace game {

int WeekOfYear(DateTime date, WeekStart start) {
    int daysBeforeNewYear = (DateTime::Of(date.Year(), 1, 1).DayOfWeek() - static_cast<int>(start) + 7) % 7;
    return (daysBeforeNewYear + date.DayOfYear() - 1) / 7 + 1;
}

bool IsOfAnotherWeek(std::string_view date, WeekStart start) {
    auto then = DateTime::Parse(date);
    return then && WeekOfYear(*then, start) != WeekOfYear(The<Clock>().LocalNow(), start);
}

bool IsEarlier(std::string_view date, std::string_view than) {
    auto first = DateTime::Parse(date), second = DateTime::Parse(than);
    return first && second && *first < *second;
}

}    // namespace game
