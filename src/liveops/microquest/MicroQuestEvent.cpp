#include "MicroQuestEvent.h"

#include "engine/base/Clock.h"
#include "engine/base/Process.h"
#include "services/save/Savegame.h"

namespace game {

// Weeks begin on Monday, and the first is that of 1 January.
static int WeekOfYear(DateTime date) {
    int daysSinceMonday = (date.DayOfWeek() + 6) % 7;
    return (date.DayOfYear() - daysSinceMonday + 12) / 7;
}

bool MicroQuestEvent::OldDataStored() const {
    auto start = DateTime::Parse(savedQuestData.dateStart);
    return start && WeekOfYear(*start) != WeekOfYear(The<Clock>().LocalNow());
}

}    // namespace game
