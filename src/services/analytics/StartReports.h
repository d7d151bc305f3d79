#pragma once

#include <string_view>

namespace game {

// Starts the analytics service, before all others. After a restart of the game it still runs, and this does nothing.
void StartAnalytics();

// Tell the analytics how far the game's start has come: each marker at every start, each landmark only the first time.
void RecordMarker(std::string_view checkId);
void RecordLandmark(std::string_view identifier);

}    // namespace game
