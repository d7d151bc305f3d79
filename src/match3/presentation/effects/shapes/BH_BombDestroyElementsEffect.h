#pragma once

#include "match3/presentation/effects/shapes/SquareDestroyElementEffect.h"

namespace game {

struct BH_ViewCommonParams;

// The bomb. It clears a square ring by ring, one ring more than its affectedRatio says, and with an expansiveRatio
// pushes the tiles of so many further rings away. Above a ratio of 50 it is the blast of two colour bombs.
class BH_BombDestroyElementsEffect : public SquareDestroyElementEffect {
public:
    void Execute(Match3BoardElement* elementPosition, Callback onFinish) override;

    BH_ViewCommonParams* viewCommonParams = nullptr;
    float delayToShakeBoard = 0;
    bool shakeboard = true;

    static Members Fields(auto list) {
        return Extend<AbstractDestroyElementEffect, &BH_BombDestroyElementsEffect::delayToShakeBoard,
                      &BH_BombDestroyElementsEffect::shakeboard>(list);
    }

protected:
    void CalculateAffectedElements() override;
    void DestroyAffectedElements() override;
    Routine DestroyAffectedElementsDelayed() override;
    void ShockwaveAffectedElementsImmediate() override;

private:
    Elements Square(int radius) const;    // row by row
    int GetNRing(const Match3BoardElement& element) const;
    static bool IsCorner(int i, int j, int tilesPerLaneAffected);
    Routine ShockWaveByRing(std::vector<Elements> tilesByRadius);

    bool isDoubleMulticolorEffect = false;
};

}    // namespace game
