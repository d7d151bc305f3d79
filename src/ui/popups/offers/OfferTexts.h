#pragma once

#include <string>

namespace game {

std::string DiscountText(double percent, const std::string& discountLocKey);    // 25% MORE FUN

}    // namespace game
