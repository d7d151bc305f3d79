#pragma once

#include "data/TimeWindows.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Label;
}

namespace game {

// The banner that takes the place of the gem shop's title during a sale, and counts its time down.
class HardCoinsShopDiscountController : public Component {
public:
    void ReadSale();    // at each opening of the shop

    Event<> OnSaleEnded;    // while it is open

    void OnFrame() override { ShowTimeLeft(); }

    Ref<SceneObject> title;
    Ref<Label> timeLeftText;

private:
    void ShowTimeLeft();
    void ShowSale(bool discountActive);

    ElementTime elementTime;
};

}    // namespace game
