#pragma once

#include "app/services/LoadableComponent.h"
#include "services/session/RetriesLevelInfo.h"

namespace game {

// Counts how often the current level was continued and tried again, and says what the next continue costs.
class InGameRetriesManagerService : public LoadableComponent {
public:
    // Continues bought in a row; forgotten when the game ends.
    int GetLevelRetriesInSameRow() const;
    void IncrementLevelRetriesForSameRow();
    void ResetLevelRetriesInSameRow();

    // All attempts at the level that ended without a win; the device stores their number.
    RetriesLevelInfo GetLevelRetriesInTotal() const;
    void IncrementLevelRetriesTotal();
    void DecrementLevelRetriesTotal();
    void ResetLevelRetriesTotalOfCurrentLevel();

    // What the next continue costs in gems, after so many before it.
    int GetCoinsByContinue(int retry) const;
    int GetCoinsByContinueSameLevel() const { return GetCoinsByContinue(GetLevelRetriesInSameRow()); }

    int priceExtraMoves = 9;    // no continue costs less, whatever is published

    static Members Fields(auto list) {
        return Extend<LoadableComponent, &InGameRetriesManagerService::priceExtraMoves>(list);
    }
};

}    // namespace game
