#pragma once

#include "engine/base/Math.h"
#include "match3/flow/boosters/Flyer.h"

namespace game {

// A coin with its amount, which flies to the counter. It is only shown: the win pays.
class UICoinFinalPartyView : public Flyer {
public:
    void Init();

    Event<> OnCoinArrived, OnCoinDestroyed;

    int coinsComboBonus = 0;
    Vector3 fromPosition, toPosition;    // in the world
    float timeAutoDestroy = 1;           // after its arrival
    std::string audioEvent;              // when it has no way to go

    void OnDestroy() override;

private:
    void TravelCoins();
    void OnTweenComplete();
};

}    // namespace game
