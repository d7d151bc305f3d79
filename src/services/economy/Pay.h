#pragma once

#include <string>

namespace game {

struct Cost;

// Takes the price, shows it on the counters and reports it. False when the player has too little. It saves nothing yet:
// the price goes together with what it buys.
bool Pay(const Cost& price, const std::string& item);

}    // namespace game
