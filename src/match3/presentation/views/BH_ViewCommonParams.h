#pragma once

#include "engine/base/DataAssets.h"
#include "engine/motion/Ease.h"
#include "match3/board/TileList.h"

namespace game {

// What the views of all tiles have in common. Lengths are in units of the board, times in seconds.
struct BH_ViewCommonParams : DataAsset {
    float offset = 0;    // how far a blast pushes a tile, for how long, and how it comes back
    float animPingTime = 0;
    Ease easePing = Ease::Linear;
    float animPongTime = 0;
    Ease easePong = Ease::Linear;

    float timeBetweenShockwaveRadius = 0.1f;      // between the pulses of a bomb
    float bombOffset = 0.6f;                      // how far its first pulse pushes tiles
    float differenceFactorRadiusOffset = 1.5f;    // later pulses of a bomb push tiles by bombOffset divided by this

    float maxFallOff = 5;    // the value at which a portal has swallowed a tile
    Ease easytypeFallOff = Ease::Linear;

    static Members Fields(auto list) {
        using P = BH_ViewCommonParams;
        return Named<&P::offset, &P::animPingTime, &P::easePing, &P::animPongTime, &P::easePong,
                     &P::timeBetweenShockwaveRadius, &P::bombOffset, &P::differenceFactorRadiusOffset, &P::maxFallOff,
                     &P::easytypeFallOff>(list);
    }
};

}    // namespace game
