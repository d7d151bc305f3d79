#pragma once

#include "data/Engine.h"
#include "data/RewardTypes.h"

#include <functional>

namespace game {

enum class BoosterSaleEnd { Closed, TooExpensive };

// Offers a package of one booster, for a state of the yard or of a level. One that is bought is selected for the next
// level. onEnd is called after the player's choice, or at once if the booster isn't for sale.
void OfferBooster(BoosterType type, Connections& listening, std::function<void(BoosterSaleEnd)> onEnd);

}    // namespace game
