#pragma once

#include "app/services/TimeManagerService.h"

// What the events ask about the dates that they have stored. A text that is no date answers no.
namespace game {

// Only the numbers of the weeks are compared: New Year's Day begins a week, whatever day it is. A week that has begun
// goes on when the clock is set back by less than seven days, as on a journey to the west.
bool IsOfAnotherWeek(std::string_view date, WeekStart start);

bool IsEarlier(std::string_view date, std::string_view than);

}    // namespace game
