#pragma once

#include "engine/base/DateTime.h"

#include <string>

namespace game {

std::string OfferCountdownText(engine::TimeSpan remaining);                     // 1d 3:04:05, 0:00:59
std::string DiscountText(double percent, const std::string& discountLocKey);    // 25% OFF

}    // namespace game
