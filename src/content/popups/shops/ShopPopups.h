#pragma once

namespace game {

void RegisterShopPopups();    // the booster shop, the gem shop, and the popup that tells of an error
void RegisterGemShop();

}    // namespace game
