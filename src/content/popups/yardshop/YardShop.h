#pragma once

namespace game {

// The shop of the yard, and the card of a product.
void RegisterYardShop();

}    // namespace game
