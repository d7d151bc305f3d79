#pragma once

#include "engine/base/Math.h"
#include "match3/flow/boosters/Flyer.h"

namespace game {

// A coin with its amount, which flies to the counter. It is only for show: the win itself pays.
class UICoinFinalPartyView : public Flyer {
public:
    void Init();

    Event<> OnCoinArrived, OnCoinDestroyed;

    int coinsComboBonus = 0;
    Vector3 fromPosition, toPosition;    // in the world
    float timeAutoDestroy = 1;           // after its arrival
    std::string audioEvent;              // played when the coin has nowhere to fly

    void OnDestroy() override;

private:
    void TravelCoins();
    void OnTweenComplete();
};

}    // namespace game
