#pragma once

namespace game {

// The template and the shop's picture of every product of the yard, both under the name "products/NAME".
void RegisterProducts();

}    // namespace game
