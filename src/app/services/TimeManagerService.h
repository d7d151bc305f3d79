#pragma once

#include "app/services/LoadableComponent.h"
#include "engine/base/DateTime.h"

#include <string>
#include <string_view>

namespace game {

enum class WeekStart { Sunday, Monday };

int WeekOfYear(DateTime date, WeekStart start);    // the first holds 1 January, however short

// The game's clock and calendar, in the device's local time, and its one place for date texts. Those look the same in
// every language: 03/05/2024 14:07:09 is the fifth of March.
class TimeManagerService : public LoadableComponent {
public:
    DateTime Now() const;

    DateTime ParseString(std::string_view text) const;    // throws for what is no date
    std::string GetDateTimeString(DateTime time) const { return time.ToText(); }

    // Whether it is now after the start and before the end. Never when one of the texts is empty.
    bool AreWeOnTimeSpan(std::string_view start, std::string_view end) const;

    bool AreWeOnWeekend() const;
    int CurrentWeekNumber() const { return WeekOfYear(Now(), WeekStart::Monday); }
    DateTime StartOfThisSaturday() const;
    DateTime EndOfNextSunday() const;
};

}    // namespace game
