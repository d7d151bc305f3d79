#pragma once

#include "engine/base/DateTime.h"
#include "platform/Types.h"

namespace platform {

// Stands in for the people who publish remote values, as long as there is no file of theirs. Their calendar:
//
//     season pass     each month, its two dogs in turn
//     road map        each fortnight from a Monday
//     level quest     always on
//     special offer   the 8th to the 11th and the 22nd to the 25th, with another bundle each
//     sale            the 13th to the 15th and the 26th to the 28th
//
// Of offers and sales it names the one that runs or comes next in the month.
Texts PublishedCalendar(engine::DateTime today);

}    // namespace platform
