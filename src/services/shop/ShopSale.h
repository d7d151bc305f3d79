#pragma once

#include "data/TimeWindows.h"

// The gem shop's sale, as the remote values have it. One whose dates can't be read, or that takes off nothing or all,
// never runs.
namespace game::ShopSale {

ElementTime Window();
bool IsRunning();
double Discount();    // in percent

}    // namespace game::ShopSale
