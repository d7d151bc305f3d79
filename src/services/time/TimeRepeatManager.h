#pragma once

#include "data/TimeWindows.h"
#include "engine/base/DateTime.h"

namespace game {

// Says how much time is left in the window of an event or offer, by the device's local clock. The moments at which a
// window opens and closes lie outside it, and one whose texts can't be read never opens. It has no state of its own.
class TimeRepeatManager {
public:
    static constexpr TimeSpan closed = TimeSpan::FromSeconds(-1);

    // Only the latest opening counts: a daily window ends at midnight, however long it is. A window by level opens at
    // the first call after the player has won that level; the moment is saved under entityId.
    TimeSpan RemainingTime(const ElementTimeRepeatUIData& elementTimeRepeat, const std::string& entityId) const;

    TimeSpan RemainingTime(const ElementTime& elementTimeRepeat) const;    // past an end date: negative by so much
    TimeSpan RemainingTime(std::string_view endDate) const;

    std::string StringBuilderRemainingTime(TimeSpan timeSpan) const;    // 1d 5:07:09, 2d 03:04, 00:59
    std::string StringBuilderRemainingTime(std::string_view endDate) const;
};

}    // namespace game
