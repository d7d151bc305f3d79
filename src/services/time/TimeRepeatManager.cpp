#include "TimeRepeatManager.h"

#include "app/services/ServiceLocator.h"
#include "app/services/TimeManagerService.h"
#include "app/util/WaglyDogUtils.h"
#include "engine/base/Strings.h"
#include "services/save/SavegameManagerService.h"

namespace game {

// "18", "18:30" or "18:30:15" on that day.
static std::optional<DateTime> AtHour(std::optional<DateTime> day, std::string_view hourStart) {
    if (!day || hourStart.empty()) return std::nullopt;
    double seconds = 0, unit = 3600;
    for (auto& part : Split(hourStart, ':')) {
        auto number = ParseInt(part);
        if (!number) return std::nullopt;
        seconds += *number * unit;
        unit /= 60;
    }
    return day->Date() + TimeSpan::FromSeconds(seconds);
}

static std::optional<DateTime> OpeningByLevel(int minLevel, const std::string& entityId, DateTime now) {
    auto& progress = Service<SavegameManagerService>();
    if (progress.MaxLevelWon() < minLevel) return std::nullopt;
    if (auto* opened = progress.GetElementTimeRepeatStart(entityId)) return opened->startDate;
    progress.RepeatableElementsList().push_back({entityId, now});
    progress.Save();
    return now;
}

static std::optional<DateTime> Opening(const ElementTimeRepeat& window, const std::string& entityId, DateTime now) {
    switch (window.repeatType) {
    case TimeRepeat::Once: return AtHour(DateTime::Parse(window.dayStart), window.hourStart);
    case TimeRepeat::Day: return AtHour(now, window.hourStart);
    case TimeRepeat::Week:
        return AtHour(now - TimeSpan::FromDays((now.DayOfWeek() - window.dayOfWeek + 7) % 7), window.hourStart);
    case TimeRepeat::ByLevel: return OpeningByLevel(window.minLevel, entityId, now);
    }
    return std::nullopt;
}

static TimeSpan TimeLeft(std::optional<DateTime> start, double minutes, DateTime now) {
    if (!start) return TimeRepeatManager::closed;
    auto end = *start + TimeSpan::FromSeconds(minutes * 60);
    return *start < now && now < end ? end - now : TimeRepeatManager::closed;
}

TimeSpan TimeRepeatManager::RemainingTime(const ElementTimeRepeatUIData& window, const std::string& entityId) const {
    auto now = Service<TimeManagerService>().Now();
    return TimeLeft(Opening(window, entityId, now), window.duration, now);
}

TimeSpan TimeRepeatManager::RemainingTime(const ElementTime& window) const {
    auto& time = Service<TimeManagerService>();
    if (window.weekend) return time.EndOfNextSunday() - time.Now();
    if (window.endDate.empty()) return TimeLeft(DateTime::Parse(window.hourStart), window.duration, time.Now());
    auto end = DateTime::Parse(window.endDate);
    return end ? *end - time.Now() : closed;
}

TimeSpan TimeRepeatManager::RemainingTime(std::string_view endDate) const {
    auto now = Service<TimeManagerService>().Now();
    auto end = DateTime::Parse(endDate);
    return end && now < *end ? *end - now : closed;
}

std::string TimeRepeatManager::StringBuilderRemainingTime(TimeSpan timeSpan) const {
    return WaglyDogUtils::RemainingTimeText(std::max(timeSpan, TimeSpan()));
}

std::string TimeRepeatManager::StringBuilderRemainingTime(std::string_view endDate) const {
    return StringBuilderRemainingTime(RemainingTime(endDate));
}

}    // namespace game
