#include "DateTime.h"

#include <chrono>
#include <cstdio>
#include <ctime>

namespace engine {

using Days = std::chrono::sys_days;
static constexpr std::int64_t ticksPerDay = 86400 * TimeSpan::ticksPerSecond;
static constexpr int daysBefore1970 = 719162;

static std::chrono::year_month_day OnCalendar(const DateTime& time) {
    return Days(std::chrono::days(time.ticks / ticksPerDay - daysBefore1970));
}

DateTime DateTime::Of(int year, int month, int day, int hour, int minute, int second) {
    Days date = std::chrono::year(year) / month / day;
    return {(date.time_since_epoch().count() + daysBefore1970) * ticksPerDay +
            (hour * 3600 + minute * 60 + second) * TimeSpan::ticksPerSecond};
}

DateTime DateTime::FromUnixSeconds(std::int64_t seconds) {
    std::time_t time = seconds;
    std::tm local{};
    localtime_r(&time, &local);
    return {(seconds + local.tm_gmtoff + daysBefore1970 * 86400ll) * TimeSpan::ticksPerSecond};
}

int DateTime::Year() const { return static_cast<int>(OnCalendar(*this).year()); }
int DateTime::Month() const { return static_cast<int>(static_cast<unsigned>(OnCalendar(*this).month())); }
int DateTime::Day() const { return static_cast<int>(static_cast<unsigned>(OnCalendar(*this).day())); }
int DateTime::DayOfWeek() const { return static_cast<int>((ticks / ticksPerDay + 1) % 7); }
int DateTime::DayOfYear() const { return static_cast<int>((ticks - Of(Year(), 1, 1).ticks) / ticksPerDay) + 1; }

std::string DateTime::ToText() const {
    char text[32];
    std::snprintf(text, sizeof text, "%02d/%02d/%04d %02d:%02d:%02d", Month(), Day(), Year(), Hour(), Minute(),
                  Second());
    return text;
}

std::optional<DateTime> DateTime::Parse(std::string_view text) {
    std::string whole(text);
    int year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0, dateEnd = 0, end = 0;
    if (std::sscanf(whole.c_str(), "%2d/%2d/%4d%n", &month, &day, &year, &dateEnd) != 3 &&
        std::sscanf(whole.c_str(), "%4d-%2d-%2d%n", &year, &month, &day, &dateEnd) != 3)
        return std::nullopt;
    std::string_view rest = std::string_view(whole).substr(dateEnd);
    if (!rest.empty()) {
        if (rest.front() != ' ' && rest.front() != 'T') return std::nullopt;
        if (std::sscanf(whole.c_str() + dateEnd + 1, "%2d:%2d:%2d%n", &hour, &minute, &second, &end) != 3 ||
            static_cast<std::size_t>(end) + 1 != rest.size())
            return std::nullopt;
    }
    auto date = std::chrono::year(year) / month / day;
    bool valid = date.ok() && year >= 1 && year <= 9999 && hour >= 0 && hour < 24 && minute >= 0 && minute < 60 &&
                 second >= 0 && second < 60;
    return valid ? std::optional(Of(year, month, day, hour, minute, second)) : std::nullopt;
}

}    // namespace engine
