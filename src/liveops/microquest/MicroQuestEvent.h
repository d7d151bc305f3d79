#pragma once

#include "data/EventTypes.h"

namespace game {

struct MicroQuestRetrievedElementData;

// What the screens show of a quest.
struct MicroQuestEventViewData {
    MicroQuestEventType eventType{};
};

// A quest to collect one kind of tile over the levels of a week.
class MicroQuestEvent {
public:
    MicroQuestEvent(MicroQuestRetrievedElementData& savedQuestData, MicroQuestEventViewData viewData)
        : ViewData(viewData),
          savedQuestData(savedQuestData) {}

    bool OldDataStored() const;    // it was begun in another week of the year

    MicroQuestEventViewData ViewData;
    int RetrievedAmountInLevel = 0;    // never saved

private:
    MicroQuestRetrievedElementData& savedQuestData;
};

}    // namespace game
