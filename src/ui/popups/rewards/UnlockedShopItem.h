#pragma once

#include "data/Engine.h"
#include "engine/ui/Image.h"

namespace game {

// Shows a product that can be bought from now on.
class UnlockedShopItem : public Component {
public:
    Ref<Image> icon;
};

}    // namespace game
