#pragma once

#include "data/Engine.h"
#include "engine/base/DateTime.h"

// What the events ask about the dates that they have stored. A text that is no date answers no.
namespace game {

enum class WeekStart { Sunday, Monday };

int WeekOfYear(DateTime date, WeekStart start);    // the first holds 1 January, however short

// Only the numbers of the weeks are compared: New Year's Day begins a week, whatever day it is.
bool IsOfAnotherWeek(std::string_view date, WeekStart start);

bool IsEarlier(std::string_view date, std::string_view than);

}    // namespace game
