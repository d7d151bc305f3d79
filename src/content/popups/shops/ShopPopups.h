#pragma once

namespace game {

void RegisterShopPopups();    // the booster shop, the gem shop, and the message that takes its place
void RegisterGemShop();

}    // namespace game
