#pragma once

#include "app/services/TimeManagerService.h"

// What the events ask about the dates that they have stored. A text that is no date answers no.
namespace game {

// Whether the date lies in another week than today, by the days on which the two weeks began. A week that has begun
// goes on when the clock is set back by less than seven days, as on a journey to the west.
bool IsOfAnotherWeek(std::string_view date, WeekStart start);

bool IsEarlier(std::string_view date, std::string_view than);

// Whether a stored moment is still to come, by more than that time: the clock was ahead, or has been set back since.
bool LiesAhead(std::optional<DateTime> moment, TimeSpan by = {});

constexpr TimeSpan anyJourney = TimeSpan::FromHours(48);    // sets a clock back by less

}    // namespace game
