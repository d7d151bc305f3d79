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

    void OnEnable() override { accumulatedTime = refreshSeconds; }
    void OnFrame() override;

    Ref<SceneObject> title;
    Ref<Label> timeLeftText;

private:
    static constexpr float refreshSeconds = 1;

    void ShowTimeLeft();
    void ShowSale(bool discountActive);

    ElementTime elementTime;
    float accumulatedTime = 0;    // since the last refresh
};

}    // namespace game
